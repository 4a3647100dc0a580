import { useTool } from '../../../tools/defineTool.ts';
import { sumMoney } from '../../../tools/sumMoney.ts';
import { describePeriod, lastMonths } from '../../periods.ts';
import { compose, countOf } from '../../sentences.ts';
import type { Reading } from '../../subject.ts';
import { listRows, SHOWN_ROWS, tellOfNothing, toSide, toSpan } from './sums.ts';

/** "Which coffee shop do we go to most?" */
export async function rankVisits(reading: Reading) {
  const { names, periods, today, runTool } = reading;
  const { kind, title, phrase } = toSide(reading);
  const period = periods[0] ?? lastMonths(today, 12);
  const { data } = await useTool(runTool, sumMoney, {
    ...names.filters,
    ...toSpan(period),
    kind,
    by: 'merchant',
    isByCount: true,
  });
  if (data.total.count === 0) return tellOfNothing(reading, period);
  const top = listRows(data.rows.slice(0, SHOWN_ROWS), ({ count }) => countOf(count, 'transaction'));
  return compose(title, [`Most often${phrase} ${describePeriod(period, today)}: ${top}.`]);
}
