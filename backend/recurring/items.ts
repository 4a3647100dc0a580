import type { Category } from '../categories/categories.ts';
import { listStatementsDue, type Statement } from '../creditReport/statements.ts';
import type { Scope } from '../frame/context.ts';
import { shiftDay } from '../frame/dates.ts';
import { defineLoader } from '../frame/loaders.ts';
import { endOfMonth } from '../frame/months.ts';
import { Refusal } from '../frame/refusal.ts';
import type { RecurringTransactionFilter } from '../generated/resolvers.ts';
import { requireFrequency } from './input.ts';
import { readKnownPast } from './knownPast.ts';
import { MISSED_AFTER_DAYS } from './occurrences.ts';
import { readUsualPlaces, type Place } from './places.ts';
import { isApproved, listStreams, readStreams, typeOf, type Stream } from './streams.ts';
import { listExpected } from './terms.ts';

const LONGEST_RANGE = { years: 2 };

/**
 * How far ahead a bill's next date is looked for. Where a yearly one was paid early, that is the one in the year after.
 */
const NEXT_WITHIN = { months: 19 };

export interface Span {
  startDate: string;
  endDate: string;
}

type Choice = NonNullable<Parameters<typeof listStreams>[1]>;

type Period = Span & Choice;

/** One occurrence of a stream, as the schema's `RecurringTransactionCalendarItem`. Amounts are signed. */
export interface Item {
  stream: Stream;
  date: string;
  /** The actual amount once completed, until then the expected one; null for a statement that is to come. */
  cents: number | null;
  /** The part of the amount that has come or gone. */
  settledCents: number;
  differenceCents: number | null;
  isCompleted: boolean;
  isMissed: boolean;
  isPast: boolean;
  isLate: boolean;
  transactionId: string | null;
  statement: Statement | null;
  category: Category | null;
  accountId: string | null;
}

type Expected = ReturnType<typeof listExpected>[number];

interface Clock {
  /** What should have come before this day is late. */
  lateBefore: string;
  /** What should have come before this day won't come any more. */
  missedBefore: string;
}

/**
 * Gives the days before which a bill is late, or missed. Both wait for news of the account that pays. A bill that no member has
 * approved yet is neither.
 */
function readClock(stream: Stream, heardUntil: string, today: string): Clock {
  if (stream.merchantId && !isApproved(stream)) return { lateBefore: '', missedBefore: '' };
  const missedBefore = shiftDay(heardUntil, { days: -MISSED_AFTER_DAYS });
  return { lateBefore: heardUntil < today ? missedBefore : today, missedBefore };
}

/** The transactions that complete occurrences of these days, by stream and day. */
async function readMatches({ db }: Scope, { startDate, endDate }: Span) {
  const matches = await db
    .selectFrom('recurringMatch')
    .innerJoin('transaction', 'transaction.id', 'transactionId')
    .select(['streamId', 'recurringMatch.date', 'transactionId', 'cents', 'categoryId', 'accountId'])
    .where('recurringMatch.date', '>=', startDate)
    .where('recurringMatch.date', '<=', endDate)
    .execute();
  return new Map(matches.map((match) => [`${match.streamId} ${match.date}`, match]));
}

type Match = NonNullable<ReturnType<Awaited<ReturnType<typeof readMatches>>['get']>>;

/** An occurrence that nothing has paid yet. */
function toOpenItem(
  stream: Stream,
  { date, terms }: Expected,
  place: Place,
  { lateBefore, missedBefore }: Clock,
): Item {
  const isMissed = stream.merchantId !== null && date < missedBefore;
  return {
    ...place,
    stream,
    date,
    cents: terms.cents,
    settledCents: 0,
    differenceCents: null,
    isCompleted: false,
    isMissed,
    isPast: isMissed,
    isLate: date < lateBefore,
    transactionId: null,
    statement: null,
  };
}

function toCompletedItem(open: Item, { cents, transactionId, accountId }: Match, category: Category | null): Item {
  return {
    ...open,
    category,
    accountId,
    transactionId,
    cents,
    settledCents: cents,
    differenceCents: cents - (open.cents ?? cents),
    isCompleted: true,
    isMissed: false,
    isPast: true,
    isLate: false,
  };
}

function toBill(open: Item, statement: Statement): Item {
  const isCompleted = statement.status === 'paid';
  const isLate = !isCompleted && open.isLate;
  return {
    ...open,
    statement,
    cents: statement.billCents && -statement.billCents,
    settledCents: -statement.settledCents,
    isCompleted,
    isPast: isCompleted || isLate,
    isLate,
  };
}

const monthOf = (day: string) => day.slice(0, 7);

/**
 * Every occurrence of these streams in these days. A canceled stream keeps only those that were completed, unless it goes on
 * at another merchant, and so do days of which the history isn't whole.
 */
async function listItemsOf(scope: Scope, streams: Stream[], span: Span, places = readUsualPlaces(scope, streams)) {
  const today = scope.today();
  const matches = await readMatches(scope, span);
  const { placeOf, categoryOf } = await places;
  const findKnown = await readKnownPast(scope, streams);
  // A bill may be due on another day of its month than its statement.
  const statements = streams.some(({ liabilityId }) => liabilityId)
    ? await listStatementsDue(scope, `${monthOf(span.startDate)}-01`, endOfMonth(span.endDate))
    : [];
  const bills = new Map(statements.map((bill) => [`${bill.liabilityId} ${monthOf(bill.dueDate)}`, bill]));

  return streams.flatMap((stream) => {
    const { heardUntil, isWhole } = findKnown(stream);
    const clock = readClock(stream, heardUntil, today);
    return listExpected(stream, span.startDate, span.endDate).flatMap((expected) => {
      const { date } = expected;
      const open = toOpenItem(stream, expected, placeOf(stream, date), clock);
      const match = matches.get(`${stream.id} ${date}`);
      const bill = stream.liabilityId ? bills.get(`${stream.liabilityId} ${monthOf(date)}`) : undefined;
      // Without a report, only the bills are known that it has brought.
      if (stream.liabilityId && !stream.reportId && !bill) return [];
      const item = match
        ? toCompletedItem(open, match, categoryOf(match.categoryId))
        : bill
          ? toBill(open, bill)
          : open;
      const isAwaited = stream.isActive || (stream.endedOn !== null && date <= stream.endedOn);
      return item.isCompleted || (isAwaited && isWhole(date)) ? item : [];
    });
  });
}

type Filter = RecurringTransactionFilter | null | undefined;

/** An absent or empty list allows everything. */
const allows = (values: readonly string[] | null | undefined, ...given: (string | null | undefined)[]) =>
  !values?.length || given.some((value) => value && values.includes(value));

const matchesStream = (stream: Stream, filter: Filter) =>
  allows(filter?.ids, stream.id) &&
  allows(filter?.merchantIds, stream.merchantId) &&
  allows(filter?.frequencies, stream.frequency) &&
  allows(filter?.recurringTypes, typeOf(stream));

/** A card's bills are found by the card as well as by the account that pays them. */
const matchesPlace = ({ stream, category, accountId }: Place & { stream: Stream }, filter: Filter) =>
  allows(filter?.accounts, accountId, stream.liabilityAccountId) && allows(filter?.categories, category?.id);

function checkSpan({ startDate, endDate }: Span) {
  if (endDate > shiftDay(startDate, LONGEST_RANGE)) {
    throw new Refusal('Please choose a range of at most two years.', { field: 'endDate' });
  }
}

/** Loaded by period, so that a card which asks for the items and for their sum has them worked out once. */
const loadPeriod = defineLoader(async (scope, periods) => {
  const found = new Map<string, Item[]>();
  for (const period of periods) {
    const { startDate, endDate, ...choice } = JSON.parse(period) as Period;
    const items = await listItemsOf(scope, await listStreams(scope, choice), { startDate, endDate });
    found.set(
      period,
      items.sort((a, b) => (a.date < b.date ? -1 : a.date > b.date ? 1 : 0)),
    );
  }
  return found;
});

/** What is due in these days, by date and name. Calendar, lists, sums and cards all begin here, so they agree. */
export async function listItems(
  scope: Scope,
  { startDate, endDate }: Span,
  filter?: Filter,
  choice: Choice = { includeLiabilities: true },
) {
  checkSpan({ startDate, endDate });
  filter?.frequencies?.forEach(requireFrequency);
  const period: Period = { startDate, endDate, ...choice };
  const items = (await loadPeriod(scope, JSON.stringify(period))) ?? [];
  return items.filter(
    (item) =>
      matchesStream(item.stream, filter) &&
      matchesPlace(item, filter) &&
      (filter?.isCompleted ?? item.isCompleted) === item.isCompleted,
  );
}

/** Loads each stream's usual category and account, and its next occurrence. */
const loadForecast = defineLoader(async (scope, streamIds) => {
  const streams = await readStreams(scope, streamIds);
  const today = scope.today();
  const span = {
    startDate: shiftDay(today, { days: -MISSED_AFTER_DAYS }),
    endDate: shiftDay(today, NEXT_WITHIN),
  };
  const places = readUsualPlaces(scope, streams);
  const { placeOf } = await places;
  const upcoming = Map.groupBy(
    (await listItemsOf(scope, streams, span, places)).filter(
      ({ date, isPast, isLate }) => !isPast && (isLate || date >= today),
    ),
    ({ stream }) => stream.id,
  );
  const nextOf = (stream: Stream) =>
    upcoming.get(stream.id)?.[0] ??
    // The first occurrence may be later than that.
    (stream.isActive && stream.baseDate > span.endDate ? { date: stream.baseDate, cents: stream.cents } : null);
  return new Map(streams.map((stream) => [stream.id, { ...placeOf(stream, today), next: nextOf(stream) }]));
});

export const forecast = async (scope: Scope, stream: Stream) => (await loadForecast(scope, stream.id))!;

/** The streams for the list of all. What `forecast` tells of one is worked out only where it is read. */
export async function listFiltered(scope: Scope, filter: Filter, choice: Choice) {
  filter?.frequencies?.forEach(requireFrequency);
  if (filter?.isCompleted) return [];
  const streams = (await listStreams(scope, choice)).filter((stream) => matchesStream(stream, filter));
  // Most questions are about the streams alone, and where those belong takes long to find out.
  if (!filter?.accounts?.length && !filter?.categories?.length) return streams;
  const { placeOf } = await readUsualPlaces(scope, streams);
  return streams.filter((stream) => matchesPlace({ stream, ...placeOf(stream, scope.today()) }, filter));
}

/** The same streams, each with its forecast. */
export const listWithForecast = async (scope: Scope, filter: Filter, choice: Choice) =>
  Promise.all(
    (await listFiltered(scope, filter, choice)).map(async (stream) => ({
      stream,
      ...(await forecast(scope, stream)),
    })),
  );
