import { maxBy, sumBy } from 'es-toolkit';
import { defineLoader } from '../frame/loaders.ts';
import { startOfMonth } from '../frame/months.ts';
import { readSetup } from './setup.ts';

/** By group: whether most of what its categories plan is fixed, flexible or non-monthly. It would be that as a whole. */
export const loadMainVariability = defineLoader(async (scope) => {
  const month = startOfMonth(scope.today());
  const { categories, plannedIn } = await readSetup(scope);
  const planned = categories.map((category) => ({ ...category, cents: plannedIn(category.id, month) }));
  return new Map(
    [...Map.groupBy(planned, ({ groupId }) => groupId)].flatMap(([groupId, members]) => {
      const kinds = [...Map.groupBy(members, ({ variability }) => variability)];
      const [main] = maxBy(kinds, ([, alike]) => sumBy(alike, ({ cents }) => cents)) ?? [];
      return main && members.some(({ cents }) => cents > 0) ? [[groupId, main]] : [];
    }),
  );
});
