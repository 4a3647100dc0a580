import type { Scope } from '../frame/context.ts';
import type { Sample } from '../frame/feature.ts';
import { newId } from '../frame/ids.ts';
import { insertMany } from '../frame/insertMany.ts';
import { addMonths, countMonths, startOfMonth } from '../frame/months.ts';

/** Both members have reviewed every month but the last one, a few days after its end. */
export async function addSampleCheckins(scope: Scope, { from, today, ownerId, partnerId }: Sample) {
  // The app goes back as far as its member has been there.
  await scope.db
    .updateTable('user')
    .set({ createdAt: `${from}T12:00:00.000Z` })
    .execute();
  const first = startOfMonth(from);
  const months = Array.from({ length: Math.max(0, countMonths(first, today) - 1) }, (_, index) =>
    addMonths(first, index),
  );
  await insertMany(
    scope.db,
    'reviewCheckin',
    [ownerId, partnerId].flatMap((userId) =>
      months.map((reviewStartDate) => ({
        ...{ id: newId(), userId, reviewType: 'monthly' as const, reviewStartDate, lastPageIndexViewed: 5 },
        completedAt: addMonths(reviewStartDate, 1).replace(/01$/, '03T18:20:00.000Z'),
      })),
    ),
  );
}
