import { difference, intersection, omit } from 'es-toolkit';
import { sql } from 'kysely';
import { loadCategory } from '../categories/categories.ts';
import type { Scope } from '../frame/context.ts';
import type { References } from '../frame/feature.ts';
import { newId } from '../frame/ids.ts';
import { defineLoader, defineRowLoader, defineSharedLoader } from '../frame/loaders.ts';
import { found } from '../frame/refusal.ts';
import { requireRoom } from '../frame/room.ts';
import type { CreateTransactionRuleInput, UpdateTransactionRuleInput } from '../generated/resolvers.ts';
import { followRule } from '../recurring/successors.ts';
import { claimAnew, releaseSorted } from './claims.ts';
import { selectMatchesOf } from './conditions.ts';
import { checkComplete, hasActions, keepSet, toDefinition, type Definition } from './definition.ts';
import { addMerchants, mergeRule } from './merging.ts';
import { applyToHistory, listRules, RECENT, type Rule } from './running.ts';

const MAX_RULES = 300;

const loadRule = defineRowLoader(({ db }, ids) => db.selectFrom('rule').selectAll().where('id', 'in', ids).execute());

/** When a rule last changed a transaction, and how many it changed in the days up to then. */
export const loadLatestUse = defineLoader(async ({ db }, ruleIds) => {
  const latest = sql<string>`max(appliedAt) over (partition by ruleId)`.as('lastAppliedAt');
  const rows = await db
    .selectFrom(db.selectFrom('ruleApplication').selectAll().select(latest).where('ruleId', 'in', ruleIds).as('use'))
    .select((eb) => ['ruleId', 'lastAppliedAt', eb.fn.sum<number>('count').as('recentApplicationCount')])
    .where(sql`julianday(appliedAt)`, '>=', sql`julianday(lastAppliedAt, ${RECENT})`)
    .groupBy(['ruleId', 'lastAppliedAt'])
    .execute();
  return new Map(rows.map((row) => [row.ruleId, row]));
});

const partsOf = ({ splitTransactionsAction }: Definition) => splitTransactionsAction?.splitsInfo ?? [];

const categoriesOf = (definition: Definition) => [
  definition.setCategoryAction,
  ...(definition.categoryIds ?? []),
  ...partsOf(definition).map(({ categoryId }) => categoryId),
];

/** A category that the rule had before may have been deleted since. */
async function toStored(scope: Scope, definition: Definition, before: Definition = {}) {
  checkComplete(definition);
  for (const id of difference(categoriesOf(definition), categoriesOf(before))) {
    if (id) found(await loadCategory(scope, id), 'category');
  }
  return JSON.stringify(definition);
}

async function finishSaving(scope: Scope, id: string, isForExisting?: boolean | null, before?: Definition) {
  const rule = found(await loadRule(scope, id), 'rule');
  await claimAnew(scope, rule, before);
  const { setMerchantAction: merchantId } = rule.definition;
  if (isForExisting) await applyToHistory(scope, rule);
  else if (merchantId) await followRule(scope, selectMatchesOf(scope, rule.definition), merchantId);
  return rule;
}

export async function createRule(
  scope: Scope,
  { applyToExistingTransactions: isForExisting, ...input }: CreateTransactionRuleInput,
) {
  const id = newId();
  const definition = await toStored(scope, await toDefinition(input, addMerchants(scope)));
  await requireRoom(scope, 'rule', MAX_RULES, 'rules');
  const last = await scope.db
    .selectFrom('rule')
    .select((eb) => eb.fn.max<number | null>('position').as('position'))
    .executeTakeFirst();
  await scope.db
    .insertInto('rule')
    .values({ id, position: (last?.position ?? 0) + 1, definition })
    .execute();
  return finishSaving(scope, id, isForExisting);
}

/** What the input leaves out is off from now on, unless it says how the rule was and left it out then too. */
export async function updateRule(
  scope: Scope,
  { id, previous, applyToExistingTransactions: isForExisting, ...input }: UpdateTransactionRuleInput,
) {
  const rule = found(await loadRule(scope, id), 'rule');
  const definition = await toStored(
    scope,
    previous
      ? await mergeRule(scope, rule.definition, previous, input)
      : await toDefinition(input, addMerchants(scope)),
    rule.definition,
  );
  await scope.db.updateTable('rule').set({ definition }).where('id', '=', id).execute();
  return finishSaving(scope, id, isForExisting, rule.definition);
}

export async function deleteRule(scope: Scope, id: string) {
  found(await loadRule(scope, id), 'rule');
  await releaseSorted(scope, id);
  await scope.db.deleteFrom('rule').where('id', '=', id).execute();
}

const namesCategory = (definition: Definition, id: string) => categoriesOf(definition).includes(id);

const namesMerchant = (definition: Definition, id: string) =>
  definition.setMerchantAction === id || partsOf(definition).some(({ merchantId }) => merchantId === id);

/** Puts one id in another's place wherever a definition has it. Ids are unique, so nothing else can be hit. */
async function replaceId(scope: Scope, rules: Rule[], id: string, successorId: string) {
  for (const rule of rules) {
    const replaced = JSON.parse(JSON.stringify(rule.definition).replaceAll(id, successorId)) as Definition;
    if (replaced.categoryIds) replaced.categoryIds = [...new Set(replaced.categoryIds)];
    await scope.db
      .updateTable('rule')
      .set({ definition: JSON.stringify(replaced) })
      .where('id', '=', rule.id)
      .execute();
  }
}

const loadRules = defineSharedLoader(listRules);

const followSuccessor = (names: typeof namesCategory): References => ({
  count: async (scope, id) =>
    (await loadRules(scope, scope.householdId)).filter(({ definition }) => names(definition, id)).length,
  async move(scope, id, successorId) {
    const rules = (await listRules(scope)).filter(({ definition }) => names(definition, id));
    if (successorId) await replaceId(scope, rules, id, successorId);
  },
});

const LINKS = ['linkGoalAction', 'linkSavingsGoalAction'] as const;

const linksTo = ({ addTagsAction = [], ...actions }: Definition, id: string) =>
  addTagsAction.includes(id) || LINKS.some((field) => actions[field] === id);

/** Nothing takes the place of a tag or a goal. A rule that did no more than add it goes with it. */
const letGo: References = {
  count: async (scope, id) =>
    (await loadRules(scope, scope.householdId)).filter(({ definition }) => linksTo(definition, id)).length,
  async move(scope, id) {
    for (const rule of await listRules(scope)) {
      if (!linksTo(rule.definition, id)) continue;
      const { addTagsAction = [], ...actions } = rule.definition;
      const left: Definition = keepSet({
        ...omit(
          actions,
          LINKS.filter((field) => actions[field] === id),
        ),
        addTagsAction: addTagsAction.filter((tagId) => tagId !== id),
      });
      if (!hasActions(left)) await deleteRule(scope, rule.id);
      else {
        await scope.db
          .updateTable('rule')
          .set({ definition: JSON.stringify(left) })
          .where('id', '=', rule.id)
          .execute();
      }
    }
  },
};

/** A successor takes the place of a category or a merchant. Any other id stays, and matches nothing from then on. */
export const ruleReferences = {
  /** What a rule has changed stays as it is. */
  rule: {
    count: async (scope: Scope, id: string) => (await loadLatestUse(scope, id))?.recentApplicationCount ?? 0,
    move: () => Promise.resolve(),
  },
  category: followSuccessor(namesCategory),
  merchant: followSuccessor(namesMerchant),
  tag: letGo,
  savingsGoal: letGo,
  earlierGoal: letGo,
};

/** Adds a rule that acts after this one and before the next. */
export async function addRuleAfter({ db }: Scope, { position }: Rule, definition: Definition) {
  await db
    .updateTable('rule')
    .set((eb) => ({ position: eb('position', '+', 1) }))
    .where('position', '>', position)
    .execute();
  await db
    .insertInto('rule')
    .values({ id: newId(), position: position + 1, definition: JSON.stringify(definition) })
    .execute();
}

/**
 * Rules that linked to an earlier goal link to the savings goal in its place, and still only in the accounts that served
 * it. What else such a rule does elsewhere, it goes on doing in a rule of its own. Where no goal took the place, rules that
 * did nothing else go.
 */
export async function followGoal(
  scope: Scope,
  { id, newGoalId, accountIds }: { id: string; newGoalId: string | null; accountIds: string[] },
) {
  const { db } = scope;
  for (const rule of await listRules(scope)) {
    const { linkGoalAction, ...others } = rule.definition;
    if (linkGoalAction !== id) continue;
    if (!newGoalId && !hasActions(others)) {
      await deleteRule(scope, rule.id);
      continue;
    }
    const { accountIds: chosen } = others;
    const served = chosen ? intersection(chosen, accountIds) : accountIds;
    const linking = newGoalId
      ? { ...others, linkSavingsGoalAction: newGoalId, ...(served.length > 0 && { accountIds: served }) }
      : others;
    const actsElsewhere = newGoalId && hasActions(others) && served.length > 0 && served.length !== chosen?.length;
    await db
      .updateTable('rule')
      // One notification is enough, and the other rule sends it.
      .set({ definition: JSON.stringify(actsElsewhere ? omit(linking, ['sendNotificationAction']) : linking) })
      .where('id', '=', rule.id)
      .execute();
    if (actsElsewhere) await addRuleAfter(scope, rule, others);
  }
}
