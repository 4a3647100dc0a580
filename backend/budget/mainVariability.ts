import { maxBy, sumBy } from 'es-toolkit';
import { VARIABILITY } from '../categories/variability.ts';
import { defineLoader } from '../frame/loaders.ts';

/** By group: whether most of what its categories plan is fixed, flexible or non-monthly. It would be that as a whole. */
export const loadMainVariability = defineLoader(async ({ db, today }) => {
  const latest = await db
    .selectFrom('budgetAmount')
    .innerJoin('category', 'category.id', 'categoryId')
    .innerJoin('categoryGroup', 'categoryGroup.id', 'groupId')
    // SQLite gives the other columns of the row that has the latest month.
    .select(({ fn }) => ['groupId', VARIABILITY.as('variability'), 'cents', fn.max('month').as('month')])
    .where('month', '<=', today())
    .where('excludeFromBudget', '=', false)
    .where('isDisabled', '=', false)
    // What a common budget has lent to a category comes on top of its own plan.
    .groupBy(['categoryId', 'lender'])
    .execute();
  return new Map(
    [...Map.groupBy(latest, ({ groupId }) => groupId)].flatMap(([groupId, members]) => {
      const kinds = [...Map.groupBy(members, ({ variability }) => variability)].map(([kind, alike]) => ({
        kind,
        cents: sumBy(alike, ({ cents }) => cents),
      }));
      const main = maxBy(kinds, ({ cents }) => cents);
      return main?.kind && main.cents > 0 ? [[groupId, main.kind]] : [];
    }),
  );
});
