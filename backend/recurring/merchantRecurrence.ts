/*
 * Takes one answer about a merchant's recurrence through three steps: it picks the stream that is
 * meant, decides whether that stream is kept, and then dismisses, changes or adds one. The change
 * and the insert share one set of converted values, so both read the input in the same way. A new
 * stream is matched once its row exists, as it is read back by its id first.
 */
import { DEFAULT_REQUIRED_MESSAGE } from '../../common/rules/texts.ts';
import type { Scope } from '../frame/context.ts';
import { newId } from '../frame/ids.ts';
import { found, Refusal } from '../frame/refusal.ts';
import type { UpdateRecurrenceFieldsInput } from '../generated/resolvers.ts';
import { changeStream, dismissStream } from './editing.ts';
import { requireFrequency, toBaseDate, toDayOfTheMonth, toUsualCents } from './input.ts';
import { matchStreams } from './matching.ts';
import { isApproved, listStreamsOf, requireStream } from './streams.ts';

/**
 * Refuses just null and undefined, so an amount of 0 passes.
 */
function required<T>(value: T | null | undefined, field: string) {
  if (value === null || value === undefined) throw new Refusal(DEFAULT_REQUIRED_MESSAGE, { field });
  return value;
}

/**
 * Makes a merchant's first stream, changes one or ends it, as a member says. Later searches don't find an ended one
 * again. One that only waits for its review isn't ended.
 */
export async function setMerchantRecurrence(
  scope: Scope,
  merchantId: string,
  recurrence: UpdateRecurrenceFieldsInput | null | undefined,
) {
  if (!recurrence) return;
  const streams = await listStreamsOf(scope, merchantId);
  const { streamId } = recurrence;
  // An id is looked up among this merchant's own streams. Without one, the first of the list is
  // meant.
  const known = streamId
    ? found(
        streams.find(({ id }) => id === streamId),
        'recurring item',
      )
    : streams[0];
  // Without a clear yes or no, an approved stream is kept. A merchant without streams then gets
  // none, even if other fields are filled in.
  const isKept = recurrence.isRecurring ?? (known !== undefined && isApproved(known));
  if (!isKept) {
    // A canceled one is off already, so this says nothing new of it.
    if (known?.isActive && isApproved(known)) await dismissStream(scope, known.id);
    return;
  }

  const changes = {
    frequency: recurrence.frequency ? requireFrequency(recurrence.frequency) : undefined,
    cents: toUsualCents(recurrence.amount),
    baseDate: toBaseDate(scope, recurrence.baseDate),
    dayOfTheMonth: toDayOfTheMonth(recurrence.dayOfTheMonth),
    isActive: recurrence.isActive ?? undefined,
    reviewStatus: 'approved' as const,
    leftAt: null,
  };
  if (known) {
    await changeStream(scope, await requireStream(scope, known.id), changes);
    return;
  }
  const id = newId();
  // The spread comes first, so that the checked frequency and cents and the defaulted base date
  // replace values that may be undefined.
  await scope.db
    .insertInto('recurringStream')
    .values({
      ...changes,
      id,
      merchantId,
      frequency: required(changes.frequency, 'frequency'),
      cents: required(changes.cents, 'amount'),
      baseDate: changes.baseDate ?? scope.today(),
      isAmountTyped: true,
      isDayTyped: changes.baseDate !== undefined,
      agreedOn: scope.today(),
      createdAt: scope.now().toISOString(),
    })
    .execute();
  await matchStreams(scope, [await requireStream(scope, id)]);
}
