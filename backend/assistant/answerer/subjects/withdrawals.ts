import { sumBy } from 'es-toolkit';
import { findCategory } from './recurring.ts';
import { useTool } from '../../tools/defineTool.ts';
import { findTransactions } from '../../tools/findTransactions.ts';
import { describePeriod, lastDays, RECENT_DAYS } from '../periods.ts';
import { composeNothing } from '../records.ts';
import { bold, compose, countOf } from '../sentences.ts';
import type { Subject } from '../subject.ts';
import { toSpan, withOnePeriod } from './money/sums.ts';

/** "How much cash did I withdraw?" Some keep it as spending on cash, others as a transfer to a wallet. */
export const withdrawals: Subject = {
  about: [['withdrawn']],
  also: ['howMuch', 'howMany', 'transactions', 'period', 'secondPeriod'],
  told: ['howMany'],
  async answer(asked) {
    const reading = withOnePeriod(asked);
    if (!reading) return undefined;
    const { periods, today, runTool } = reading;
    const period = periods[0] ?? lastDays(today, RECENT_DAYS);
    const categories = await findCategory(runTool, 'cash & atm');
    // Banks call what pays a card a withdrawal too.
    const exceptCategories = await findCategory(runTool, 'credit card payment');
    const transfers = { kind: 'transfers' as const, search: 'withdrawal', exceptCategories };
    const found = [
      await useTool(runTool, findTransactions, { ...toSpan(period), ...transfers }),
      ...(categories
        ? [await useTool(runTool, findTransactions, { ...toSpan(period), kind: 'spending', categories })]
        : []),
    ].filter(({ data }) => data.count > 0);
    const when = describePeriod(period, today);
    if (found.length === 0) return composeNothing(runTool, 'Withdrawals', [`I found no withdrawals ${when}.`]);
    const cents = sumBy(found, ({ data }) => Math.round(data.sum * -100));
    const count = countOf(
      sumBy(found, ({ data }) => data.count),
      'withdrawal',
    );
    return compose(
      'Withdrawals',
      [`You withdrew ${bold(cents / 100)} ${when}, in ${count}.`],
      found.flatMap(({ blocks }) => blocks),
    );
  },
};
