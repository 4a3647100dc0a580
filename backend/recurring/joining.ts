import { partition } from 'es-toolkit';
import { toDayNumber } from '../accounts/days.ts';
import type { Scope } from '../frame/context.ts';
import { isAmong } from '../frame/search.ts';
import { MAX_RATIO_ABOUT } from './likeness.ts';
import { matchStreams, removeStream } from './matching.ts';
import { periodOf, ratioOf } from './rhythm.ts';
import { selectLastPayments, selectPayments, settleMatches, type StreamRow } from './settling.ts';
import { listStreamsOf, rankOf, requireStream } from './streams.ts';
import { joinTerms } from './terms.ts';

/** The part of a period that has to lie between all payments of two bills, if these are one that got another name. */
const MIN_SHARE_APART = 0.75;

/** Whether these are one bill that got another name: about the same, and never paid for the same time. */
async function isSameBill(scope: Scope, one: StreamRow, other: StreamRow) {
  const ratio = ratioOf({ cents: one.cents ?? 0 }, { cents: other.cents ?? 0 });
  if (one.frequency !== other.frequency || ratio > MAX_RATIO_ABOUT) return false;
  const payments = await selectPayments(scope).where('streamId', 'in', [one.id, other.id]).execute();
  const [days, otherDays] = partition(payments, ({ streamId }) => streamId === one.id).map((some) =>
    some.map(({ due }) => toDayNumber(due)),
  ) as [number[], number[]];
  if (days.length === 0 || otherDays.length === 0) return one.cents === other.cents;
  const minDays = periodOf(one.frequency) * MIN_SHARE_APART;
  return days.every((day) => otherDays.every((otherDay) => Math.abs(day - otherDay) >= minDays));
}

export async function findSameBill(scope: Scope, stream: StreamRow, among: StreamRow[]) {
  for (const other of among) if (await isSameBill(scope, stream, other)) return other;
  return undefined;
}

/** Removes a stream whose place another takes. Gives the past of that one, now with what was paid before it began. */
export async function replaceStream(scope: Scope, replaced: StreamRow, stream: StreamRow) {
  const last = await selectLastPayments(scope).where('streamId', '=', replaced.id).executeTakeFirst();
  await removeStream(scope, replaced.id);
  return JSON.stringify(last ? joinTerms(stream, replaced, last.due) : stream.earlierTerms);
}

/**
 * Hands streams to another merchant. One that is a bill of that merchant under another name becomes one with it, and all
 * others go on beside each other.
 */
export async function giveStreams(scope: Scope, streams: StreamRow[], successorId: string) {
  const { db, now } = scope;
  const own = await listStreamsOf(scope, successorId);
  await settleMatches(scope, [...streams, ...own]);
  const joined = { merchantId: successorId, joinedAt: now().toISOString() };
  await db.updateTable('recurringStream').set(joined).where(isAmong('id', streams)).execute();
  for (const stream of streams) {
    const same = await findSameBill(scope, stream, own);
    if (!same) continue;
    own.splice(own.indexOf(same), 1);
    const [kept, other] = rankOf(same) >= rankOf(stream) ? [same, stream] : [stream, same];
    const earlierTerms = await replaceStream(scope, other, kept);
    // The payments of both are now its own.
    const changes = { earlierTerms, mergedOn: null, joinedAt: same.joinedAt };
    await db.updateTable('recurringStream').set(changes).where('id', '=', kept.id).execute();
  }
  const [first] = await listStreamsOf(scope, successorId);
  if (first) await matchStreams(scope, [await requireStream(scope, first.id)]);
}

/**
 * Hands the streams of a merchant that goes to its successor. Without one they go too, unless an account that is deleted has
 * paid them: restored, it brings its merchant back.
 */
export async function moveStreams(scope: Scope, merchantId: string, successorId?: string) {
  const { db, now } = scope;
  const streams = await listStreamsOf(scope, merchantId);
  if (streams.length === 0) return;
  if (successorId) return giveStreams(scope, streams, successorId);
  const payments = db.selectFrom('transaction').select('id').where('merchantId', '=', merchantId);
  if (await payments.limit(1).executeTakeFirst()) {
    const leftAt = now().toISOString();
    await db.updateTable('recurringStream').set({ leftAt }).where('merchantId', '=', merchantId).execute();
  } else for (const { id } of streams) await removeStream(scope, id);
}
