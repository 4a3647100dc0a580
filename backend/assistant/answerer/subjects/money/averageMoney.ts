import { shiftDay } from '../../../../frame/dates.ts';
import { formatDollars } from '../../../blocks/blocks.ts';
import { useTool } from '../../../tools/defineTool.ts';
import { sumMoney } from '../../../tools/sumMoney.ts';
import { describePeriod, lastMonths } from '../../periods.ts';
import { bold, compose, countOf } from '../../sentences.ts';
import type { Reading } from '../../subject.ts';
import { countDays, tellOfNothing, toSide, toSpan } from './sums.ts';

const RATES = { byDay: 1, byWeek: 7, byYear: 365 };

/** "How much do we spend a week?" */
export async function spreadMoney(reading: Reading) {
  const { has, names, periods, today, runTool } = reading;
  const [rate, another] = (Object.keys(RATES) as (keyof typeof RATES)[]).filter((unit) => has(unit));
  if (!rate || another) return undefined;
  const { kind, tell, title } = toSide(reading);
  const period = periods[0] ?? { startDate: shiftDay(today, { days: -364 }), endDate: today };
  const { data } = await useTool(runTool, sumMoney, { ...names.filters, ...toSpan(period), kind });
  if (data.total.count === 0) return tellOfNothing(reading, period);
  const { first, last, days } = countDays(period, data.recordsBegin, today);
  if (days < RATES[rate]) return undefined;
  const amount = Math.round((data.total[kind] * 100 * RATES[rate]) / days) / 100;
  const unit = rate.replace('by', '').toLowerCase();
  const sum = amount === data.total[kind] ? '' : `, ${formatDollars(data.total[kind])} in all`;
  return compose(title, [
    `${tell(`${bold(amount)} a ${unit} on average`)} ${describePeriod({ startDate: first, endDate: last }, today)}${sum}.`,
  ]);
}

/** "What's my average coffee purchase?" */
export async function divideMoney(reading: Reading) {
  const { names, periods, today, runTool } = reading;
  const { kind, tell, title } = toSide(reading);
  const period = periods[0] ?? lastMonths(today, 12);
  const { total } = (await useTool(runTool, sumMoney, { ...names.filters, ...toSpan(period), kind })).data;
  if (total.count === 0) return tellOfNothing(reading, period);
  const each = bold(Math.round((total[kind] * 100) / total.count) / 100);
  const count = countOf(total.count, 'transaction');
  return compose(title, [`${tell(`${each} at a time on average`)} ${describePeriod(period, today)}, in ${count}.`]);
}
