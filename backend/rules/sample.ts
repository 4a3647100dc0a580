/*
 * Fills a household with rules and gives those marked as used a past, worked out from the
 * transactions it already has. The descriptions take their ids from the household's categories,
 * tags and business entities, and are then turned into definitions and stored in order. No rule is
 * run here: matching transactions are only read, to date and count one application per used rule.
 * So all of these have to be in place first, or a rule lacks its action or its past.
 */
import { listBusinessEntities } from '../businessEntities/businessEntities.ts';
import { readSystemCategoryIds } from '../categories/categories.ts';
import type { Scope } from '../frame/context.ts';
import { newId } from '../frame/ids.ts';
import type { TransactionRulePreviewInput } from '../generated/resolvers.ts';
import { findOrAddMerchant } from '../merchants/merchants.ts';
import { listTags } from '../tags/tags.ts';
import { selectMatchesOf } from './conditions.ts';
import { toDefinition } from './definition.ts';
import { shiftDay } from '../frame/dates.ts';

/**
 * Gives a list of one, so that it can serve as a whole criteria field or be joined by flatMap:
 * three names become one flat list of three conditions.
 */
const contains = (value: string) => [{ operator: 'contains', value }];

/** What the household would have set up by now. Those marked as used have sorted the last weeks' transactions. */
async function describeRules(scope: Scope): Promise<{ input: TransactionRulePreviewInput; isUsed?: boolean }[]> {
  const categoryIdOf = await readSystemCategoryIds(scope);
  const subscription = (await listTags(scope)).find(({ name }) => name === 'Subscription');
  // Goes by list order. With fewer than two entities the missing id is undefined, and that rule is
  // described without one.
  const [business, sideline] = await listBusinessEntities(scope);
  return [
    {
      input: { originalStatementCriteria: contains('GREENLEAF'), setMerchantAction: 'Greenleaf Market' },
      isUsed: true,
    },
    {
      input: { merchantNameCriteria: contains('Little Wren'), setCategoryAction: categoryIdOf('coffee_shops') },
      isUsed: true,
    },
    {
      input: { merchantCriteria: contains('Summit Fuel'), setCategoryAction: categoryIdOf('fuel') },
      isUsed: true,
    },
    {
      input: {
        merchantNameCriteria: contains('Easel Design'),
        addTagsAction: subscription && [subscription.id],
        actionSetBusinessEntity: business?.id,
      },
      isUsed: true,
    },
    {
      // It has no account of its own.
      input: {
        merchantNameCriteria: ['Fig & Thistle', 'Smoke & Comb', 'Copperpot'].flatMap(contains),
        actionSetBusinessEntity: sideline?.id,
      },
      isUsed: true,
    },
    {
      input: {
        categoryIds: [categoryIdOf('electronics')],
        amountCriteria: { isExpense: true, operator: 'greater_than', value: 300 },
        reviewStatusAction: 'needs_review',
      },
    },
    {
      input: {
        merchantNameCriteria: [{ operator: 'equals', value: 'Bulk Barrel' }],
        amountCriteria: { isExpense: true, operator: 'greater_than', value: 150 },
        splitTransactionsAction: {
          amountType: 'percentage',
          splitsInfo: [
            { amount: 0.7, categoryId: categoryIdOf('groceries') },
            { amount: 0.3, categoryId: categoryIdOf('household_supplies') },
          ],
        },
      },
    },
  ];
}

export async function addSampleRules(scope: Scope) {
  for (const [index, { input, isUsed }] of (await describeRules(scope)).entries()) {
    const definition = await toDefinition(input, (name, field) => findOrAddMerchant(scope, name, field));
    const id = newId();
    // Positions count from 1 whatever the table holds, so this expects a household that has no
    // rules yet.
    await scope.db
      .insertInto('rule')
      .values({ id, position: index + 1, definition: JSON.stringify(definition) })
      .execute();
    const matches = selectMatchesOf(scope, definition);
    // The newest match stands for the last use. A rule not marked as used, or one that matches
    // nothing, gets no application.
    const latest = isUsed && (await matches.select('date').orderBy('date', 'desc').limit(1).executeTakeFirst());
    if (!latest) continue;
    // Kysely's builders are immutable, so the limit above doesn't carry over. The bound is
    // exclusive: if the latest is on the 31st, the 2nd to the 31st count, 30 days in all.
    const { count } = await matches
      .select((eb) => eb.fn.countAll<number>().as('count'))
      .where('date', '>', shiftDay(latest.date, { days: -30 }))
      .executeTakeFirstOrThrow();
    const now = scope.now().toISOString();
    const noon = `${latest.date}T12:00:00.000Z`;
    // Both are UTC strings of the same form, so they compare as text. At 09:30 on the latest day
    // itself, noon is still to come and the present moment is used.
    const appliedAt = noon < now ? noon : now;
    await scope.db.insertInto('ruleApplication').values({ id: newId(), ruleId: id, appliedAt, count }).execute();
  }
}
