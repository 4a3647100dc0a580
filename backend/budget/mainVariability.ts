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
    .groupBy('categoryId')
    .execute();
  const planned = latest.filter(({ cents }) => cents > 0);
  return new Map(
    [...Map.groupBy(planned, ({ groupId }) => groupId)].flatMap(([groupId, members]) => {
      const kinds = [...Map.groupBy(members, ({ variability }) => variability)];
      const [main] = maxBy(kinds, ([, alike]) => sumBy(alike, ({ cents }) => cents)) ?? [];
      return main ? [[groupId, main]] : [];
    }),
  );
});
