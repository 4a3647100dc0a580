import { shiftDay } from '../../../../frame/dates.ts';
import { startOfMonth } from '../../../../frame/months.ts';
import { formatDollars } from '../../../blocks/blocks.ts';
import { useTool } from '../../../tools/defineTool.ts';
import { difference, type Dimension } from '../../../tools/readMoney.ts';
import { sumMoney } from '../../../tools/sumMoney.ts';
import { describePeriod, startWithWholeMonth, unitOf, whole, parse } from '../../periods.ts';
import { bold, compose } from '../../sentences.ts';
import type { Reading } from '../../subject.ts';
import { chooseDimension, listRows, SHOWN_ROWS, tellOfNothing, toSide, toSpan } from './sums.ts';

const MONTHS = 12;

/** "Is that more than usual?" holds a month against an average one of the year before it. */
export async function compareWithUsual(reading: Reading, by: Dimension | undefined) {
  const { has, names, periods, today, runTool } = reading;
  const { kind, tell, title } = toSide(reading);
  const month = periods[0] ?? whole(parse(today), 'month');
  if (unitOf(month) !== 'month' || periods.length > 1) return undefined;
  const start = startOfMonth(month.startDate ?? today);
  const year = { startDate: shiftDay(start, { months: -MONTHS }), endDate: shiftDay(start, { days: -1 }) };
  const filters = { ...names.filters, kind, by: by ?? chooseDimension(reading) };
  const now = (await useTool(runTool, sumMoney, { ...filters, ...toSpan(month) })).data;
  const before = (await useTool(runTool, sumMoney, { ...filters, ...toSpan(year) })).data;
  const known = startWithWholeMonth({
    ...year,
    startDate: [year.startDate, before.recordsBegin ?? today].sort().at(-1),
  });
  const months = Math.round(parse(year.endDate).diff(parse(known.startDate ?? today), 'months').months);
  if (now.total.count === 0 && before.total.count === 0) return tellOfNothing(reading, month);
  if (months < 1) return undefined;

  const usual = (dollars: number) => Math.round((dollars * 100) / months) / 100;
  const change = difference(now.total[kind], usual(before.total[kind]));
  const earlier = new Map(before.rows.map((row) => [row.id, row[kind]]));
  const wanted = has('less') ? -1 : 1;
  const changes = now.rows
    .map((row) => ({ ...row, change: difference(row[kind], usual(earlier.get(row.id) ?? 0)) }))
    .filter((row) => row.change * wanted > 0)
    .sort((a, b) => (b.change - a.change) * wanted);
  const parts = listRows(changes.slice(0, SHOWN_ROWS), (row) => formatDollars(Math.abs(row.change)));
  return compose(title, [
    `${tell(bold(now.total[kind]))} ${describePeriod(month, today)}, ${formatDollars(Math.abs(change))} ${change < 0 ? 'less' : 'more'} than in an average month ${describePeriod(known, today)} (${formatDollars(usual(before.total[kind]))}).`,
    changes.length > 0 && `${wanted > 0 ? 'More' : 'Less'} than usual: ${parts}.`,
  ]);
}
