import { toDayNumber, fromDayNumber } from '../accounts/days.ts';
import type { Scope } from '../frame/context.ts';
import { insertMany } from '../frame/insertMany.ts';
import { isAmong } from '../frame/search.ts';
import type { Row } from '../frame/tables.ts';
import { selectExisting } from '../transactions/filters.ts';
import { changeTransactions } from '../transactions/writes.ts';
import { listOccurrences, type Schedule } from './occurrences.ts';
import { isApproved, type Stream } from './streams.ts';

type Payment = Pick<Row<'transaction'>, 'id' | 'date' | 'cents'>;

/** How many days a payment may lie from its day. These spans never overlap, so none can complete two occurrences. */
const toleranceOf = ({ frequency }: Schedule) => (frequency === 'weekly' ? 3 : 5);

/** Days after which an occurrence without a payment counts as missed. */
export const MISSED_AFTER_DAYS = 5;

/** The nearest payment of the same sign for each occurrence; of two as near, the one of the likelier amount. */
function matchOccurrences(stream: Schedule & { cents: number | null }, payments: Payment[]) {
  const usual = stream.cents ?? 0;
  const tolerance = toleranceOf(stream);
  const candidates = payments
    .filter(({ cents }) => Math.sign(cents) === Math.sign(usual))
    .map(({ id, date, cents }) => ({ id, day: toDayNumber(date), difference: Math.abs(cents - usual) }))
    .sort((a, b) => a.day - b.day);
  const [first, last] = [candidates[0], candidates.at(-1)];
  if (!first || !last) return [];

  const dates = listOccurrences(stream, fromDayNumber(first.day - tolerance), fromDayNumber(last.day + tolerance));
  let start = 0;
  return dates.flatMap((date) => {
    const due = toDayNumber(date);
    while ((candidates[start]?.day ?? Infinity) < due - tolerance) start++;
    let best: (typeof candidates)[number] | undefined;
    for (let index = start; (candidates[index]?.day ?? Infinity) <= due + tolerance; index++) {
      const next = candidates[index];
      const closer = next && best ? Math.abs(next.day - due) - Math.abs(best.day - due) : -1;
      if (next && (closer < 0 || (closer === 0 && next.difference < (best?.difference ?? 0)))) best = next;
    }
    return best ? { transactionId: best.id, date } : [];
  });
}

/** Marks transactions and their parts as recurring or not, except where a member has said which. */
async function markTransactions(scope: Scope, ids: string[], isRecurring: boolean) {
  if (ids.length === 0) return;
  const rows = await scope.db
    .selectFrom('transaction')
    .select('id')
    .where(({ or }) => or([isAmong('id', ids), isAmong('parentId', ids)]))
    .where('isRecurring', '!=', isRecurring)
    .where('id', 'not in', scope.db.selectFrom('recurringChoice').select('transactionId'))
    .execute();
  await changeTransactions(
    scope,
    rows.map(({ id }) => id),
    { isRecurring },
    'refresh',
  );
}

/** What is about to be deleted, and so completes nothing any more. */
interface Leaving {
  transactionIds?: string[];
  accountId?: string;
}

/** Finds out anew which transactions complete the occurrences of these streams. */
export async function matchStreams(scope: Scope, streams: Stream[], leaving: Leaving = {}) {
  if (streams.length === 0) return;
  const streamIds = streams.map(({ id }) => id);
  const matching = streams.filter((stream) => stream.merchantId && isApproved(stream));
  const doomed = new Set(leaving.transactionIds);
  const payments = await selectExisting(scope)
    .select(['id', 'date', 'cents', 'merchantId'])
    .where(
      isAmong(
        'merchantId',
        matching.map(({ merchantId }) => merchantId ?? ''),
      ),
    )
    .where('parentId', 'is', null)
    .$if(leaving.accountId !== undefined, (query) => query.where('accountId', '!=', leaving.accountId ?? ''))
    .execute();
  const byMerchant = Map.groupBy(
    payments.filter(({ id }) => !doomed.has(id)),
    ({ merchantId }) => merchantId,
  );
  const matches = matching.flatMap((stream) =>
    matchOccurrences(stream, byMerchant.get(stream.merchantId ?? '') ?? []).map((match) => ({
      ...match,
      streamId: stream.id,
    })),
  );

  const before = await scope.db
    .selectFrom('recurringMatch')
    .selectAll()
    .where(isAmong('streamId', streamIds))
    .execute();
  const keyOf = ({ transactionId, streamId, date }: (typeof matches)[number]) => `${transactionId} ${streamId} ${date}`;
  const [keys, knownKeys] = [new Set(matches.map(keyOf)), new Set(before.map(keyOf))];
  const gone = before.filter((match) => !keys.has(keyOf(match))).map(({ transactionId }) => transactionId);
  const added = matches.filter((match) => !knownKeys.has(keyOf(match)));
  if (gone.length > 0) await scope.db.deleteFrom('recurringMatch').where(isAmong('transactionId', gone)).execute();
  await insertMany(scope.db, 'recurringMatch', added);

  const matched = new Set(matches.map(({ transactionId }) => transactionId));
  // What goes with its account keeps its mark, in case the account is restored.
  const unmatched = leaving.accountId ? [] : gone.filter((id) => !matched.has(id) && !doomed.has(id));
  await markTransactions(scope, unmatched, false);
  await markTransactions(
    scope,
    added.map(({ transactionId }) => transactionId),
    true,
  );
}
