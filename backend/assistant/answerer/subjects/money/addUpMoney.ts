import { sumBy } from 'es-toolkit';
import { formatDollars } from '../../../blocks/blocks.ts';
import { useTool } from '../../../tools/defineTool.ts';
import { listBalances } from '../../../tools/accounts.ts';
import { findTransactions } from '../../../tools/findTransactions.ts';
import { difference, type Dimension, type MoneyRow } from '../../../tools/readMoney.ts';
import { sumMoney } from '../../../tools/sumMoney.ts';
import type { Answer } from '../../../types.ts';
import type { Names } from '../../findNames.ts';
import { describePeriod, lastDays, lastMonths, RECENT_DAYS } from '../../periods.ts';
import { tellOfGap } from '../../records.ts';
import { bold, compose, countOf, judgeSum } from '../../sentences.ts';
import type { Reading } from '../../subject.ts';
import {
  chooseDimension,
  listRows,
  SHOWN_ROWS,
  tellOfNothing,
  tellOfShared,
  toSide,
  toSpan,
  turnSide,
} from './sums.ts';

/** What is paid on a loan stands among the transactions of another account. */
async function isOfLoan({ names: { filters }, runTool }: Reading) {
  if (!filters.accounts) return false;
  const { accounts } = (await useTool(runTool, listBalances, { accounts: filters.accounts })).data;
  return accounts.every(({ type }) => type === 'loan');
}

export async function addUpMoney(
  reading: Reading,
  by: Dimension | undefined,
  note?: string,
): Promise<Answer | undefined> {
  const { names, periods, count, today, runTool } = reading;
  const { kind, tell, moved, phrase, title } = toSide(reading);
  const period = periods[0] ?? lastDays(today, RECENT_DAYS);
  const filters = { ...names.filters, ...toSpan(period), kind };
  const { data, blocks } = await useTool(runTool, sumMoney, { ...filters, by: by ?? chooseDimension(reading) });
  const turned = data.total.count === 0 && (await turnSide(reading));
  if (turned) return addUpMoney(turned, by, note);
  if (data.total.count === 0 && (await isOfLoan(reading))) return undefined;
  // Taxes, say, aren't paid each month.
  if (data.total.count === 0 && !periods[0]) return addUpMoney({ ...reading, periods: [lastMonths(today, 12)] }, by);
  if (data.total.count === 0) return tellOfNothing(reading, period);
  const amountOf = (row: MoneyRow) => formatDollars(row[kind]);
  const top = data.rows.slice(0, count ?? SHOWN_ROWS);
  const only = names.matches.find(({ id }) => id === top[0]?.id);
  // Of two shops, one may have had nothing.
  const isSplit = data.rows.length > 1 || names.matches.filter(({ kind }) => kind === only?.kind).length > 1;
  const isPlace = !by || by === 'category' || by === 'group' || by === 'merchant';
  const isAll = top.length === data.rows.length;
  const lead = isPlace
    ? `${isAll ? 'It' : 'The largest parts'} ${moved}`
    : // Not everything has a tag.
      `By ${by} ${isAll && by !== 'tag' ? 'that is' : 'the largest are'}`;
  // One slice tells nothing; the transactions themselves do.
  const listed = isSplit || by ? undefined : await useTool(runTool, findTransactions, filters);
  const listedCount = listed?.data.transactions.length ?? 0;
  const [verdict, distance] = judgeSum(data.total[kind], reading.sumLimits);
  return compose(
    title,
    [
      verdict,
      kind === 'spending' && data.total.spending < 0 && names.matches.every((match) => match.kind !== 'member')
        ? `You got ${bold(-data.total.spending)} more back than you spent${phrase} ${describePeriod(period, today)}.`
        : `${tell(bold(data.total[kind]))} ${describePeriod(period, today)}.`,
      distance,
      (isSplit || by) && `${lead} ${listRows(top, amountOf)}.`,
      listed &&
        listed.data.count > listedCount &&
        `Here are the latest ${listedCount} of ${countOf(listed.data.count, 'transaction')}.`,
      await tellOfShared(reading, period, kind),
      note ?? tellOfGap(period, data.recordsBegin),
    ],
    listed?.blocks ?? blocks,
  );
}

/** "Groceries except Bulk Barrel", "everything without the mortgage" */
export async function addUpWithout(reading: Reading) {
  const { names, excepted, periods, today, runTool } = reading;
  if (!excepted) return undefined;
  const { kind, tell, title } = toSide(reading);
  // Income without a group of expenses is all of it, which can't have been meant.
  const otherType = kind === 'income' ? 'expense' : 'income';
  if (excepted.matches.some(({ type }) => type === otherType)) return undefined;
  const period = periods[0] ?? lastDays(today, RECENT_DAYS);
  const filters = { ...names.filters, ...toSpan(period), kind };
  const [key, ...otherKeys] = Object.keys(excepted.filters) as (keyof Names['filters'])[];
  if (!key || otherKeys.length > 0) return undefined;
  const whole = await useTool(runTool, sumMoney, { ...filters, by: 'category' });
  const cut = await useTool(runTool, sumMoney, { ...filters, ...excepted.filters, by: 'category' });
  // "Food except restaurants": of the same kind of name, only categories lie within each other.
  const isNested = names.filters[key] !== undefined;
  const common = cut.data.rows.filter((row) => whole.data.rows.some(({ id }) => id === row.id));
  if (isNested && (key !== 'categories' || common.length === 0)) return undefined;
  const without = isNested ? sumBy(common, (row) => Math.round(row[kind] * 100)) / 100 : cut.data.total[kind];
  const left = difference(whole.data.total[kind], without);
  const rest =
    without === 0 ? `, and nothing${excepted.phrase}` : `, without the ${formatDollars(without)}${excepted.phrase}`;
  return compose(title, [`${tell(bold(left))} ${describePeriod(period, today)}${rest}.`]);
}
