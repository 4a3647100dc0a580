import { expressionBuilder, sql, type Expression, type SqlBool } from 'kysely';
import { loadBusinessEntity } from '../businessEntities/businessEntities.ts';
import { loadCategory } from '../categories/categories.ts';
import type { Scope } from '../frame/context.ts';
import { isAmong } from '../frame/search.ts';
import type { Tables } from '../frame/tables.ts';
import { loadEarlierGoal } from '../earlierGoals/earlierGoals.ts';
import { hasEarlierGoals } from '../earlierGoals/updateState.ts';
import { loadUser } from '../household/members.ts';
import { loadMerchant } from '../merchants/merchants.ts';
import { loadGoal } from '../savingsGoals/goals.ts';
import { linkByRule } from '../savingsGoals/arrivals.ts';
import { readFunds } from '../savingsGoals/transactionLinks.ts';
import { listTags, type Tag } from '../tags/tags.ts';
import { chooseCategory } from '../transactions/chosenCategories.ts';
import { IS_DEBT_PAYMENT, linkToPaydownBudget } from '../transactions/paydownLinks.ts';
import { notifyOfTransactions } from '../transactions/news.ts';
import { addTags } from '../transactions/tagging.ts';
import { changeTransactions, type Cause, type Changes } from '../transactions/writes.ts';
import { selectMatchesOf } from './conditions.ts';
import type { Definition } from './definition.ts';
import { splitAll } from './splitting.ts';

/** What an action would make of a transaction, by the names of the schema's `TransactionPreview`. */
export interface Effect {
  newName?: string;
  newCategoryId?: string;
  newHideFromReports?: boolean;
  newTags?: Tag[];
  newReviewStatus?: 'reviewed' | 'needs_review';
  newReviewerId?: string | null;
  newOwnerId?: string | null;
  newBusinessEntityId?: string | null;
  newEarlierGoalId?: string;
  newSavingsGoalId?: string;
  newIsLinkedToPaydownBudget?: boolean;
  newSplitTransactions?: boolean;
}

export interface Action {
  /** Holds for the transactions that it really changes. */
  changes: Expression<SqlBool>;
  effect: Effect;
  apply: (scope: Scope, ids: string[], cause: Cause) => Promise<void>;
}

const eb = expressionBuilder<Tables, 'transaction'>();

/** An action that sets columns; `now` stands where the time of the change belongs. */
const set = (changes: Expression<SqlBool>, effect: Effect, toColumns: (now: string) => Changes): Action => ({
  changes,
  effect,
  apply: (scope, ids, cause) => changeTransactions(scope, ids, toColumns(scope.now().toISOString()), cause),
});

const isNot = (column: 'ownerUserId' | 'businessEntityId' | 'reviewerId', id: string | null) =>
  eb(column, 'is not', id);

/** A merchant that the preview may not add has no id, and a name that no transaction has yet. */
async function rename(scope: Scope, merchantId: string, newMerchantName?: string) {
  const merchant = await loadMerchant(scope, merchantId);
  const newName = merchant?.name ?? newMerchantName;
  return newName ? set(eb('merchantId', '!=', merchantId), { newName }, () => ({ merchantId })) : undefined;
}

/**
 * Sorts transactions. When the rule runs by itself, it leaves alone what a person has sorted, here or in another app.
 */
async function recategorize(scope: Scope, categoryId: string, { cause, ruleId }: Occasion) {
  const category = await loadCategory(scope, categoryId);
  if (!category || category.isDisabled) return undefined;
  const isOther = eb('categoryId', '!=', categoryId);
  const isOpen = eb('categorizedBy', 'is not', 'person');
  const chosen = await chooseCategory(scope, categoryId, { ruleId });
  return set(cause ? eb.and([isOther, isOpen]) : isOther, { newCategoryId: categoryId }, () => chosen);
}

async function tag(scope: Scope, wanted: string[]): Promise<Action | undefined> {
  const newTags = (await listTags(scope)).filter(({ id }) => wanted.includes(id));
  if (newTags.length === 0) return undefined;
  const tagIds = newTags.map(({ id }) => id);
  const carried = eb.selectFrom('transactionTag').whereRef('transactionId', '=', 'transaction.id');
  const count = carried.where(isAmong('tagId', tagIds)).select((tags) => tags.fn.countAll<number>().as('count'));
  return {
    changes: eb(count, '<', tagIds.length),
    effect: { newTags },
    apply: (given, ids) => addTags(given, ids, tagIds),
  };
}

async function review(scope: Scope, status: string, reviewerId: string | null) {
  if (status === 'reviewed') {
    const isOpen = eb.or([eb('needsReview', '=', true), eb('reviewedAt', 'is', null)]);
    const reviewed = { needsReview: false, reviewedByUserId: null };
    return set(isOpen, { newReviewStatus: 'reviewed' }, (reviewedAt) => ({ ...reviewed, reviewedAt }));
  }
  if (reviewerId && !(await loadUser(scope, reviewerId))) return undefined;
  const isNew = eb.or([eb('needsReview', '=', false), isNot('reviewerId', reviewerId)]);
  const wanted = { needsReview: true, reviewerId, reviewedAt: null, reviewedByUserId: null };
  return set(isNew, { newReviewStatus: 'needs_review', newReviewerId: reviewerId }, () => wanted);
}

async function assignOwner(scope: Scope, ownerUserId: string | null) {
  if (ownerUserId && !(await loadUser(scope, ownerUserId))) return undefined;
  const columns = (ownerOverriddenAt: string) => ({ ownerUserId, ownerOverriddenAt });
  return set(isNot('ownerUserId', ownerUserId), { newOwnerId: ownerUserId }, columns);
}

async function assignBusiness(scope: Scope, businessEntityId: string | null) {
  if (businessEntityId && !(await loadBusinessEntity(scope, businessEntityId))) return undefined;
  const columns = (businessEntityOverriddenAt: string) => ({ businessEntityId, businessEntityOverriddenAt });
  return set(isNot('businessEntityId', businessEntityId), { newBusinessEntityId: businessEntityId }, columns);
}

/**
 * Money that is spent comes from a goal only by a person's choice, so a rule leaves expenses alone. What counts is the
 * category that the rule itself gives. It also leaves alone what takes money out of an account in which the goal has
 * none, and gets none by this rule.
 */
async function linkToGoal(
  scope: Scope,
  goalId: string,
  definition: Definition,
  recategorized?: Action,
): Promise<Action | undefined> {
  const goal = await loadGoal(scope, goalId);
  if (!goal || goal.archivedAt) return undefined;
  const categories = eb.selectFrom('category').innerJoin('categoryGroup', 'categoryGroup.id', 'category.groupId');
  const linked = eb.selectFrom('savingsGoalEvent').select('transactionId').where('transactionId', 'is not', null);
  const ownCategory = eb.ref('categoryId');
  const newCategoryId = recategorized?.effect.newCategoryId;
  const categoryId = newCategoryId
    ? eb.case().when(recategorized.changes).then(newCategoryId).else(ownCategory).end()
    : ownCategory;
  return {
    changes: eb.and([
      eb(categoryId, 'in', categories.where('categoryGroup.type', '!=', 'expense').select('category.id')),
      eb('accountId', 'in', eb.selectFrom('account').select('account.id').where('isAsset', '=', true)),
      eb('id', 'not in', linked.where('goalId', '=', goalId).$castTo<{ transactionId: string }>()),
      eb.or([
        eb('cents', '>', 0),
        isAmong('accountId', [...(await readFunds(scope, goalId)).keys()]),
        eb('accountId', 'in', selectMatchesOf(scope, definition).where('cents', '>', 0).select('accountId')),
      ]),
    ]),
    effect: { newSavingsGoalId: goalId },
    apply: (given, ids) => linkByRule(given, ids, goalId),
  };
}

/** Only transactions of an account that serves the goal can be linked to it. */
async function linkToEarlierGoal(scope: Scope, earlierGoalId: string) {
  const goal = await loadEarlierGoal(scope, earlierGoalId);
  if (!goal || goal.archivedAt || !(await hasEarlierGoals(scope))) return undefined;
  const serving = eb.selectFrom('earlierGoalAllocation').select('accountId').where('goalId', '=', earlierGoalId);
  return set(
    eb.and([eb('accountId', 'in', serving), eb('earlierGoalId', 'is not', earlierGoalId)]),
    { newEarlierGoalId: earlierGoalId },
    () => ({ earlierGoalId }),
  );
}

/** Payments into debts count as what the budget pays toward them. */
const linkToBudget: Action = {
  changes: eb.and([eb('isLinkedToPaydownBudget', '=', false), IS_DEBT_PAYMENT]),
  effect: { newIsLinkedToPaydownBudget: true },
  apply: (scope, ids, cause) => linkToPaydownBudget(scope, ids, true, cause),
};

const announce: Action = {
  changes: sql<SqlBool>`true`,
  effect: {},
  apply: (scope, ids) => notifyOfTransactions(scope, ids, { type: 'Rules', title: 'A transaction matched your rule' }),
};

const split = (definition: NonNullable<Definition['splitTransactionsAction']>, ruleId?: string): Action => ({
  changes: sql<SqlBool>`true`,
  effect: { newSplitTransactions: true },
  apply: (scope, ids, cause) => splitAll(scope, ids, definition, cause, ruleId),
});

interface Occasion {
  /** Absent for the preview of a rule. */
  ruleId?: string;
  /** Absent for existing transactions. */
  cause?: Cause;
  /** For the preview of a merchant that doesn't exist yet. */
  newMerchantName?: string;
}

/** What a rule does, in the order in which it does it. An action whose target is gone is left out. */
export async function listActions(scope: Scope, definition: Definition, occasion: Occasion = {}) {
  const { cause, newMerchantName, ruleId } = occasion;
  const { setMerchantAction, setCategoryAction, addTagsAction, reviewStatusAction } = definition;
  const { actionSetOwner, actionSetOwnerIsJoint, actionSetBusinessEntity } = definition;
  const recategorized = setCategoryAction ? await recategorize(scope, setCategoryAction, occasion) : undefined;
  const actions = [
    setMerchantAction !== undefined && (await rename(scope, setMerchantAction, newMerchantName)),
    recategorized,
    definition.setHideFromReportsAction &&
      set(eb('hideFromReports', '=', false), { newHideFromReports: true }, () => ({ hideFromReports: true })),
    addTagsAction && (await tag(scope, addTagsAction)),
    reviewStatusAction && (await review(scope, reviewStatusAction, definition.needsReviewByUserAction ?? null)),
    (actionSetOwner ?? actionSetOwnerIsJoint) && (await assignOwner(scope, actionSetOwner ?? null)),
    (actionSetBusinessEntity ?? definition.actionSetBusinessEntityIsUnassigned) &&
      (await assignBusiness(scope, actionSetBusinessEntity ?? null)),
    definition.linkGoalAction && (await linkToEarlierGoal(scope, definition.linkGoalAction)),
    definition.linkSavingsGoalAction &&
      (await linkToGoal(scope, definition.linkSavingsGoalAction, definition, recategorized)),
    definition.setLinkToPaydownBudgetAction && linkToBudget,
    // Nobody needs to hear of what was there before, which is also what a first import brings.
    definition.sendNotificationAction && cause && cause !== 'firstImport' && announce,
    // Last, since the parts are copies of what the other actions have made of the transaction.
    definition.splitTransactionsAction && split(definition.splitTransactionsAction, ruleId),
  ];
  return actions.filter((action) => typeof action === 'object');
}
