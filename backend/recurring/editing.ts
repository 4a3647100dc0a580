import type { Scope } from '../frame/context.ts';
import { shiftDay } from '../frame/dates.ts';
import { hasChanges, withChanges } from '../frame/input.ts';
import { startOfMonth } from '../frame/months.ts';
import { saveStream } from './matching.ts';
import { listOccurrences } from './occurrences.ts';
import { selectLastPayments } from './settling.ts';
import { isApproved, requireStream, type Stream } from './streams.ts';
import { replaceTerms, type Terms } from './terms.ts';

type Changes = Partial<Omit<Stream, 'id' | 'householdId' | 'name' | 'earlierTerms' | 'pauses'>>;

/** How many days after a member's change another one still corrects it, and so the months before as well. */
const CORRECTION_DAYS = 7;

/** How many days before a new due date a payment may have come for it. */
const NEAR_DAYS = 5;

/** The columns of a stream that waits for its review: it has no past, and nobody has typed any of it. */
const UNREVIEWED = { earlierTerms: '[]', isAmountTyped: false, isDayTyped: false, agreedOn: null };

/** The last day of the terms that a member changes: they keep the earlier months, and all that is paid. */
async function findLastDay(scope: Scope, stream: Stream, next: Terms) {
  const today = scope.today();
  const lastMonth = shiftDay(startOfMonth(today), { days: -1 });
  const paid = await selectLastPayments(scope).where('streamId', '=', stream.id).executeTakeFirst();
  if (!paid || paid.due <= lastMonth) return lastMonth;
  const near = shiftDay(paid.paidOn, { days: NEAR_DAYS });
  const covered = listOccurrences(next, shiftDay(paid.due, { days: 1 }), near < today ? near : today);
  return covered.at(-1) ?? paid.due;
}

/** Adds to a member's values what is stored with them: which of them are typed, and the terms that held until now. */
async function toStored(scope: Scope, stream: Stream, values: Changes) {
  const today = scope.today();
  const isNew = (name: keyof Terms) => values[name] !== undefined && values[name] !== stream[name];
  const isAmountNew = isNew('cents');
  const isDayNew = isNew('baseDate') || isNew('dayOfTheMonth');
  if (!isAmountNew && !isDayNew && !isNew('frequency')) return values;

  const changes = {
    ...values,
    ...(isAmountNew && { isAmountTyped: true, isApproximate: false }),
    ...(isDayNew && { isDayTyped: true }),
    agreedOn: today,
  };
  const next = withChanges<Stream>(stream, changes);
  const isOtherKind = Math.sign(next.cents ?? 0) !== Math.sign(stream.cents ?? 0);
  const beginsEarlier = isNew('baseDate') && next.baseDate < startOfMonth(today);
  // Payments from before a merge are looked at anew as well.
  const corrected = { ...changes, mergedOn: null };
  if (isOtherKind || beginsEarlier) return { ...corrected, earlierTerms: '[]' };
  const isCorrection = stream.agreedOn !== null && stream.agreedOn > shiftDay(today, { days: -CORRECTION_DAYS });
  if (!isApproved(stream) || isCorrection) return corrected;
  return { ...changes, ...replaceTerms(stream, {}, await findLastDay(scope, stream, next)) };
}

/** Stores what a member says of a stream; absent values stay. */
export async function changeStream(scope: Scope, stream: Stream, values: Changes) {
  if (!hasChanges(values)) return stream;
  // One that was dismissed comes back with what was agreed before.
  const isApproval = stream.reviewStatus === 'pending' && isApproved(withChanges(stream, values));
  const changes = {
    ...(await toStored(scope, stream, values)),
    ...(isApproval && { agreedOn: scope.today() }),
    ...(values.reviewStatus === 'pending' && UNREVIEWED),
  };
  await saveStream(scope, stream.id, changes);
  // Its payments may have changed more of it.
  return requireStream(scope, stream.id);
}

/** Keeps a stream out of sight, and its merchant out of later searches. */
export const dismissStream = (scope: Scope, id: string) => saveStream(scope, id, { reviewStatus: 'dismissed' });
