/*
 * Answers GraphQL queries about rules, their previews and their changes. A stored rule is handed
 * on as it is, and small factories build the field resolvers that read its definition, either
 * plainly or by loading the records behind its ids. A preview's input passes through in the same
 * way, so its count and its page are worked out only when a query asks for them. Values that a
 * rule doesn't set come out as null.
 */
import { loadAccount } from '../accounts/accounts.ts';
import { loadBusinessEntity } from '../businessEntities/businessEntities.ts';
import { loadCategory } from '../categories/categories.ts';
import type { Context } from '../frame/context.ts';
import type { Resolvers } from '../frame/feature.ts';
import { defineSharedLoader, related } from '../frame/loaders.ts';
import type {
  MutationCreateTransactionRuleV2Args,
  MutationUpdateTransactionRuleV2Args,
  QueryTransactionRulePreviewArgs,
  TransactionPreviewListResultsArgs,
  TransactionRulePreviewInput,
} from '../generated/resolvers.ts';
import { loadEarlierGoal } from '../earlierGoals/earlierGoals.ts';
import { loadUser } from '../household/members.ts';
import { loadMerchant } from '../merchants/merchants.ts';
import { loadGoal } from '../savingsGoals/goals.ts';
import { listTags } from '../tags/tags.ts';
import type { Definition, Split } from './definition.ts';
import { countChanges, listChanges, type TransactionPreview } from './preview.ts';
import { createRule, deleteRule, loadLatestUse, ruleReferences, updateRule } from './rules.ts';
import { listRules, type Rule } from './running.ts';

type Load = (context: Context, id: string) => Promise<unknown>;

/** The records of a condition that still exist. */
const listed =
  (field: keyof Definition, load: Load) =>
  async ({ definition }: Rule, _: unknown, context: Context) => {
    // A field that isn't set gives an empty list, not null. Ids whose record loads as null drop
    // out, so this list can be shorter than the plain list of ids beside it.
    const records = await Promise.all(((definition[field] ?? []) as string[]).map((id) => load(context, id)));
    return records.filter((record) => record !== null);
  };

/**
 * Loads nothing when the field is unset. If the record is gone, the loader's own answer is passed
 * on.
 */
const one =
  (field: keyof Definition, load: Load) =>
  ({ definition }: Rule, _: unknown, context: Context) =>
    definition[field] ? load(context, definition[field] as string) : null;

/**
 * Only a missing value becomes null: a stored false stays false, so "set to no" and "not set"
 * remain apart.
 */
const plain =
  <Field extends keyof Definition>(field: Field) =>
  ({ definition }: Rule) =>
    definition[field] ?? null;

/** A part that leaves everything as the original has it. */
const UNCHANGED = {
  amount: null,
  businessEntityId: null,
  businessEntityIsUnassigned: null,
  categoryId: null,
  goalId: null,
  hideFromReports: null,
  needsReview: null,
  needsReviewByUserId: null,
  ownerIsJoint: null,
  ownerUserId: null,
  reviewStatus: null,
  savingsGoalId: null,
  tags: null,
};

/** Null where the rule leaves something as it is. */
const effect =
  <Field extends keyof TransactionPreview>(field: Field) =>
  (preview: TransactionPreview) =>
    preview[field] ?? null;

/**
 * Tags are loaded for the whole household and then picked by each rule, so the key is the
 * household's id and not a tag's.
 */
const loadTags = defineSharedLoader(listTags);

/**
 * `satisfies` checks the shape against the schema's resolvers and still keeps the exact types of
 * the functions.
 */
export const resolvers = {
  Query: {
    transactionRules: (_: unknown, _args: unknown, context: Context) => listRules(context),
    // The input itself becomes the parent of `TransactionPreviewList`, whose two fields each start
    // from it.
    transactionRulePreview: (_: unknown, { input }: QueryTransactionRulePreviewArgs) => input,
  },

  Mutation: {
    createTransactionRuleV2: async (_: unknown, { input }: MutationCreateTransactionRuleV2Args, context: Context) => ({
      transactionRule: await createRule(context, input),
    }),
    updateTransactionRuleV2: async (_: unknown, { input }: MutationUpdateTransactionRuleV2Args, context: Context) => ({
      transactionRule: await updateRule(context, input),
    }),
    // Reaches the answer only if deleteRule didn't throw, so `deleted` is never false.
    async deleteTransactionRule(_: unknown, { id }: { id: string }, context: Context) {
      await deleteRule(context, id);
      return { deleted: true };
    },
  },

  TransactionPreviewList: {
    // Counts all that would change, whatever page `results` is asked for.
    totalCount: (input: TransactionRulePreviewInput, _: unknown, context: Context) => countChanges(context, input),
    results: (input: TransactionRulePreviewInput, page: TransactionPreviewListResultsArgs, context: Context) =>
      listChanges(context, input, page),
  },

  TransactionPreview: {
    newName: effect('newName'),
    newMerchantName: effect('newName'),
    newHideFromReports: effect('newHideFromReports'),
    newIsLinkedToPaydownBudget: effect('newIsLinkedToPaydownBudget'),
    newTags: effect('newTags'),
    newReviewStatus: effect('newReviewStatus'),
    newSplitTransactions: effect('newSplitTransactions'),
    newCategory: related('newCategoryId', loadCategory),
    newOwnerUser: related('newOwnerId', loadUser),
    // A null owner means that the transaction becomes joint, and undefined that the rule leaves
    // the owner alone. So this gives true for null, and null for undefined or a user's id; it
    // never gives false.
    newOwnerIsJoint: ({ newOwnerId }: TransactionPreview) => newOwnerId === null || null,
    newBusinessEntity: related('newBusinessEntityId', loadBusinessEntity),
    // Works like the joint owner above: null takes the business entity away, undefined doesn't
    // touch it.
    newBusinessEntityIsUnassigned: ({ newBusinessEntityId }: TransactionPreview) =>
      newBusinessEntityId === null || null,
    // Derived from the new status: "needs_review" gives true, another status false, and no new
    // status null.
    newNeedsReview: ({ newReviewStatus }: TransactionPreview) =>
      newReviewStatus ? newReviewStatus === 'needs_review' : null,
    newNeedsReviewByUser: related('newReviewerId', loadUser),
    newGoal: related('newEarlierGoalId', loadEarlierGoal),
    newSavingsGoal: related('newSavingsGoalId', loadGoal),
    // The field must be answered, but the preview tells no time of review.
    newReviewedAt: () => null,
  },

  TransactionRuleV2: {
    order: ({ position }: Rule) => position,
    merchantCriteria: plain('merchantCriteria'),
    merchantCriteriaUseOriginalStatement: plain('merchantCriteriaUseOriginalStatement'),
    originalStatementCriteria: plain('originalStatementCriteria'),
    merchantNameCriteria: plain('merchantNameCriteria'),
    // The nulls come first, so that the stored one of the two overrides its null: an "equals"
    // condition keeps `value` and answers null for `valueRange`, and "between" does the reverse.
    amountCriteria: ({ definition: { amountCriteria } }: Rule) =>
      amountCriteria ? { value: null, valueRange: null, ...amountCriteria } : null,
    categoryIds: plain('categoryIds'),
    categories: listed('categoryIds', loadCategory),
    accountIds: plain('accountIds'),
    accounts: listed('accountIds', loadAccount),
    criteriaOwnerIsJoint: plain('criteriaOwnerIsJoint'),
    criteriaOwnerUserIds: plain('criteriaOwnerUserIds'),
    criteriaOwnerUsers: listed('criteriaOwnerUserIds', loadUser),
    criteriaBusinessEntityIds: plain('criteriaBusinessEntityIds'),
    criteriaBusinessEntityIsUnassigned: plain('criteriaBusinessEntityIsUnassigned'),
    criteriaBusinessEntities: listed('criteriaBusinessEntityIds', loadBusinessEntity),

    setMerchantAction: one('setMerchantAction', loadMerchant),
    setCategoryAction: one('setCategoryAction', loadCategory),
    // Filters the household's tags by the rule's ids, so the tags come in the household's order
    // and deleted ones are left out.
    addTagsAction: async ({ definition: { addTagsAction = [] } }: Rule, _: unknown, context: Context) =>
      (await loadTags(context, context.householdId)).filter(({ id }) => addTagsAction.includes(id)),
    setHideFromReportsAction: plain('setHideFromReportsAction'),
    sendNotificationAction: plain('sendNotificationAction'),
    setLinkToPaydownBudgetAction: plain('setLinkToPaydownBudgetAction'),
    reviewStatusAction: plain('reviewStatusAction'),
    needsReviewByUserAction: one('needsReviewByUserAction', loadUser),
    // Not stored, but read off two other fields: a rule that asks for review without naming a
    // reviewer.
    unassignNeedsReviewByUserAction: ({ definition }: Rule) =>
      definition.reviewStatusAction === 'needs_review' && !definition.needsReviewByUserAction,
    actionSetOwner: one('actionSetOwner', loadUser),
    actionSetOwnerIsJoint: plain('actionSetOwnerIsJoint'),
    actionSetBusinessEntity: one('actionSetBusinessEntity', loadBusinessEntity),
    actionSetBusinessEntityIsUnassigned: plain('actionSetBusinessEntityIsUnassigned'),
    // The stored part is spread last, so it overrides the nulls wherever it sets something. A part
    // with just an amount thus answers null for its category, tags and all the rest.
    splitTransactionsAction: ({ definition: { splitTransactionsAction: action } }: Rule) =>
      action ? { ...action, splitsInfo: action.splitsInfo.map((split) => ({ ...UNCHANGED, ...split })) } : null,
    linkGoalAction: one('linkGoalAction', loadEarlierGoal),
    linkSavingsGoalAction: one('linkSavingsGoalAction', loadGoal),

    // This field and the next read the same record of the rule's latest use. A rule without one
    // answers null here and 0 there.
    lastAppliedAt: async ({ id }: Rule, _: unknown, context: Context) =>
      (await loadLatestUse(context, id))?.lastAppliedAt ?? null,
    recentApplicationCount: async ({ id }: Rule, _: unknown, context: Context) =>
      (await loadLatestUse(context, id))?.recentApplicationCount ?? 0,
  },

  Merchant: {
    // Uses the same count of references that the feature gives the frame, so both agree on how
    // many rules name a merchant.
    ruleCount: ({ id }: { id: string }, _: unknown, context: Context) => ruleReferences.merchant.count(context, id),
  },

  SplitTransactionsActionInfo: {
    // A part without a merchant of its own, or whose merchant no longer exists, answers null.
    merchantName: async ({ merchantId }: Split, _: unknown, context: Context) =>
      (await loadMerchant(context, merchantId))?.name ?? null,
  },
} satisfies Resolvers;
