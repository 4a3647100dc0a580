import type { AccountSum } from '../../coverage/accountSums.ts';
import { describeUnknown } from '../../coverage/describeUnknown.ts';
import {
  findKnownTime,
  findUnknown,
  isBeforeRecords,
  isKnownIn,
  listAccountsOf,
  type Known,
  type Time,
} from '../../coverage/rule.ts';
import { startOfMonth } from '../../frame/months.ts';
import { toMarkdown } from '../../notifications/markdown.ts';
import { isRecorded } from '../../transactions/records.ts';
import { linkBlock } from '../blocks/blocks.ts';
import { listBalances } from '../tools/accounts.ts';
import { useTool } from '../tools/defineTool.ts';
import type { Answer, RunTool } from '../types.ts';
import type { Period } from './periods.ts';
import { compose, formatDay } from './sentences.ts';

/** What was added up of a time, from accounts that may be known for a part of it only. */
export interface Records {
  time: Time;
  sums: AccountSum[];
  /** The day of the household's first transaction. */
  begin: string;
}

interface Read {
  recordsBegin?: string;
  sums: AccountSum[];
}

/** A time that goes on is known up to today. The names are then part of an answer, which is Markdown. */
export function toRecords({ startDate, endDate }: Period, read: Read, today: string): Records {
  const { recordsBegin: begin = today } = read;
  const sums = read.sums.map((sum) => ({ ...sum, name: toMarkdown(sum.name) }));
  const time = { startDate: startDate ?? begin, endDate: endDate && endDate < today ? endDate : today };
  return { time, sums, begin };
}

const tellBegin = (begin: string) => `Your records begin on ${formatDay(begin)}`;

/** What isn't known of two times, so that they can't be compared. */
export function findGap(one: Records | undefined, other: Records | undefined) {
  if (!one || !other) return undefined;
  const times = [one.time, other.time].sort((a, b) => (a.startDate < b.startDate ? -1 : 1));
  return isBeforeRecords(times[0]!, one.begin)
    ? tellBegin(one.begin)
    : describeUnknown(findUnknown([...one.sums, ...other.sums], times), times[0]!);
}

/** What isn't known of a time in which nothing was found. The sums are those since the last payment. */
export const findSilence = ({ time, sums }: Records) => describeUnknown(findUnknown(sums, [time]), time);

/** The part of a time that an average can take, and what isn't known of the rest. An account that began this month changes neither. */
export function findUsual({ time, sums, begin }: Records, today: string) {
  const before = sums.filter(({ month }) => month < startOfMonth(today));
  const known: Known = findKnownTime(before) ?? { from: begin, until: today };
  const unknown = listAccountsOf(before).filter(
    (account) => !isKnownIn(account, time) && account.from <= known.from && account.until >= known.until,
  );
  const isOfAll = unknown.every(({ from }) => isRecorded(begin, from));
  const isLate = isOfAll && !isKnownIn({ from: begin, until: time.endDate }, time);
  return { known, gap: isLate ? tellBegin(begin) : describeUnknown(unknown, time) };
}

/** Reads a time for an average, or the part of it that an average can take. */
export async function readUsual<Data extends Read>(
  period: Period,
  read: (period: Period) => Promise<Data>,
  today: string,
) {
  const data = await read(period);
  const { known, gap } = findUsual(toRecords(period, data, today), today);
  const [, startDate = ''] = [period.startDate ?? '', known.from].sort();
  const [endDate = ''] = [period.endDate ?? today, known.until].sort();
  if (!gap || startDate > endDate) return { period, data };
  const part = { startDate, endDate };
  return { period: part, data: await read(part) };
}

/** Says so where a sum can't be that of the whole period. */
export const tellOfGap = ({ startDate }: Period, recordsBegin: string | undefined) =>
  recordsBegin && !isRecorded(startDate, recordsBegin) && `${tellBegin(recordsBegin)}.`;

/** The answer where nothing was found. A household without accounts is told how to begin instead. */
export async function composeNothing(runTool: RunTool, ...nothing: Parameters<typeof compose>): Promise<Answer> {
  const { accounts } = (await useTool(runTool, listBalances, {})).data;
  const [subject, [first]] = nothing;
  const say = () => (first || '').replace(/\.$/, '');
  if (accounts.length > 0) return { ...compose(...nothing), isNothing: true, figure: { amount: 0, say, when: '' } };
  return compose(
    subject,
    ['You have no accounts here yet. Once you add one, I can tell you what you earn and spend, own and owe.'],
    linkBlock('/accounts', 'Add an account', 'Link a bank, or enter a balance yourself'),
  );
}
