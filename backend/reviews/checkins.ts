import type { Scope } from '../frame/context.ts';
import { newId } from '../frame/ids.ts';
import { startOfMonth } from '../frame/months.ts';
import { found, Refusal } from '../frame/refusal.ts';
import type { Row } from '../frame/tables.ts';
import type { CreateReviewCheckinInput, UpdateReviewCheckinInput } from '../generated/resolvers.ts';

type ReviewType = Row<'reviewCheckin'>['reviewType'];

/** Without a type, only monthly reviews are meant: a yearly one begins on the first of a month too. */
function toReviewType(name: string | null | undefined): ReviewType {
  if (!name || name === 'monthly') return 'monthly';
  if (name === 'yearly') return 'yearly';
  throw new Refusal('A review is monthly or yearly.', { field: 'reviewType' });
}

const selectOwn = ({ db, userId }: Scope) => db.selectFrom('reviewCheckin').selectAll().where('userId', '=', userId);

/** The member's own passes by the period that they review, with the finished ones oldest first. */
export async function listCheckins(scope: Scope, typeName: string | null | undefined) {
  const reviewType = toReviewType(typeName);
  const checkins = await selectOwn(scope)
    .where('reviewType', '=', reviewType)
    .orderBy('reviewStartDate')
    .orderBy('completedAt')
    .orderBy('id')
    .execute();
  return [...Map.groupBy(checkins, ({ reviewStartDate }) => reviewStartDate)].map(([reviewStartDate, ofPeriod]) => ({
    reviewStartDate,
    reviewType,
    inProgressCheckin: ofPeriod.find(({ completedAt }) => !completedAt) ?? null,
    completedCheckins: ofPeriod.filter(({ completedAt }) => completedAt),
  }));
}

/** Begins a pass, unless one was left unfinished, perhaps on another device: it goes on, and keeps its page. */
export async function createCheckin(scope: Scope, input: CreateReviewCheckinInput) {
  const reviewType = toReviewType(input.reviewType);
  const start = input.reviewStartDate;
  if (!start || start !== (reviewType === 'yearly' ? `${start.slice(0, 4)}-01-01` : startOfMonth(start))) {
    throw new Refusal('A review begins on the first day of its month or year.', { field: 'reviewStartDate' });
  }
  const unfinished = await selectOwn(scope)
    .where('reviewType', '=', reviewType)
    .where('reviewStartDate', '=', start)
    .where('completedAt', 'is', null)
    .executeTakeFirst();
  if (unfinished) return unfinished;

  return scope.db
    .insertInto('reviewCheckin')
    .values({
      ...{ id: newId(), userId: scope.userId, reviewType, reviewStartDate: start },
      ...{ lastPageIndexViewed: 0, completedAt: null },
    })
    .returningAll()
    .executeTakeFirstOrThrow();
}

const save = (
  { db }: Scope,
  id: string,
  changes: Partial<Pick<Row<'reviewCheckin'>, 'lastPageIndexViewed' | 'completedAt'>>,
) => db.updateTable('reviewCheckin').set(changes).where('id', '=', id).returningAll().executeTakeFirstOrThrow();

/** Notes the page that was reached, or that the pass is finished, which it stays. */
export async function updateCheckin(scope: Scope, { id, lastPageIndexViewed, completed }: UpdateReviewCheckinInput) {
  const checkin = found(
    await selectOwn(scope)
      .where('id', '=', id ?? '')
      .executeTakeFirst(),
    'review',
  );
  if (typeof lastPageIndexViewed === 'number' && lastPageIndexViewed < 0) {
    throw new Refusal('A review has no such page.', { field: 'lastPageIndexViewed' });
  }
  return save(scope, checkin.id, {
    lastPageIndexViewed: lastPageIndexViewed ?? checkin.lastPageIndexViewed,
    completedAt: checkin.completedAt ?? (completed ? scope.now().toISOString() : null),
  });
}
