import { maxBy, minBy, sumBy } from 'es-toolkit';
import { shiftDay } from '../../../../frame/dates.ts';
import { endOfMonth, startOfMonth } from '../../../../frame/months.ts';
import { isRecorded } from '../../../../transactions/records.ts';
import { formatDollars } from '../../../blocks/blocks.ts';
import { useTool } from '../../../tools/defineTool.ts';
import type { MoneyRow } from '../../../tools/readMoney.ts';
import { sumMoney } from '../../../tools/sumMoney.ts';
import { describePeriod, startWithWholeMonth } from '../../periods.ts';
import { tellOfGap } from '../../records.ts';
import { bold, compose } from '../../sentences.ts';
import type { Reading } from '../../subject.ts';
import { isWithinMonth, tellOfNothing, toSide, toSpan } from './sums.ts';

/** In most months. A flight or a tax payment is none. */
const REGULAR = 0.7;

/** "How much is my rent?" has an answer for a month only where there is something nearly each month. */
export const tellRegular = (reading: Reading) => followMoney(reading, true);

/** Month by month, with the average of those that are over. */
export async function followMoney(reading: Reading, isOnlyRegular = false) {
  const { has, names, periods, today, runTool } = reading;
  const { kind, tell, title } = toSide(reading);
  const [asked] = periods;
  // Beside this month, the twelve before it.
  const isThisMonth = asked && isWithinMonth(asked) && (asked.endDate ?? today) >= today;
  const year = { startDate: shiftDay(startOfMonth(today), { months: -12 }), endDate: today };
  // An average of the last three months is that of three that are over.
  const isRolling =
    has('average', 'byMonth') &&
    asked?.endDate === today &&
    asked.startDate?.slice(8) === today.slice(8) &&
    !asked.since;
  const period = isRolling
    ? { startDate: startOfMonth(asked.startDate ?? today), endDate: today }
    : asked && !isThisMonth
      ? startWithWholeMonth(asked)
      : year;
  const { startDate = '', endDate = today } = period;
  // A few days are no month, neither by themselves nor at the end.
  if (startDate > endDate || (endDate < today && endDate !== endOfMonth(endDate))) return undefined;
  // "How much did gas go up a month?", "the average increase" ask for no sum.
  if (has('more', 'less') && has('average', 'byMonth')) return undefined;
  const { data, blocks } = await useTool(runTool, sumMoney, { ...names.filters, ...toSpan(period), kind, by: 'month' });
  if (data.total.count === 0) return tellOfNothing(reading, period);
  const isOver = ({ id }: MoneyRow) => id.slice(0, 7) < today.slice(0, 7);
  const current = data.rows.find((row) => !isOver(row));
  const whole = data.rows.filter((row) => isOver(row) && isRecorded(row.id, data.recordsBegin));
  const [first, last] = [whole[0], whole.at(-1)];
  if (isOnlyRegular && whole.filter((row) => row[kind] !== 0).length < REGULAR * whole.length) return undefined;
  const gap = tellOfGap(period, data.recordsBegin);
  if (!first || !last) {
    const sum = current && `${tell(bold(current[kind]))} this month so far.`;
    return compose(title, [sum, 'There is no whole month yet to work out an average from.', gap], blocks);
  }
  const monthOf = ({ id }: MoneyRow) => describePeriod({ startDate: id, endDate: endOfMonth(id) }, today);
  // "Which month did we spend the most on groceries?"
  const isLargest = has('largest', 'where');
  const extreme = isLargest ? maxBy(data.rows, (row) => row[kind]) : minBy(whole, (row) => row[kind]);
  const cents = sumBy(whole, (row) => Math.round(row[kind] * 100));
  const span = { startDate: first.id, endDate: endOfMonth(last.id) };
  return compose(
    title,
    [
      (isLargest || has('smallest')) &&
        extreme &&
        `The ${isLargest ? 'most' : 'least'} was ${bold(extreme[kind])} ${monthOf(extreme)}.`,
      `${tell(`${bold(Math.round(cents / whole.length) / 100)} a month on average`)} ${describePeriod(span, today)}.`,
      whole.length > 1 &&
        `It was ${formatDollars(first[kind])} ${monthOf(first)} and ${formatDollars(last[kind])} ${monthOf(last)}.`,
      current && `This month it is ${formatDollars(current[kind])} so far.`,
      gap,
    ],
    blocks,
  );
}
