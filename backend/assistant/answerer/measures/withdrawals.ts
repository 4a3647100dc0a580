/*
 * Tells how much cash was withdrawn by adding up two searches over one span: transfers that
 * mention a withdrawal, and spending in the cash category. Both share the filters of the question,
 * without its account types. Searches that find nothing are dropped, and the rest give the sum,
 * the count and the blocks of a single answer.
 */
import { sumBy } from 'es-toolkit';
import { useTool } from '../../tools/defineTool.ts';
import { findTransactions } from '../../tools/findTransactions.ts';
import { describeNames } from '../findNames.ts';
import { describePeriod } from '../periods.ts';
import { composeNothing } from '../records.ts';
import { bold, compose, countOf } from '../sentences.ts';
import { findCategory } from './findCategory.ts';
import type { Measure } from './measure.ts';
import { choosePeriod, toSpan } from './money/side.ts';

/** "How much cash did I withdraw?" Some keep it as spending on cash, others as a transfer to a wallet. */
export const withdrawals: Measure = {
  noun: 'withdrawals',
  examples: ['How much cash did I withdraw this month?'],
  marks: ['about withdrawals'],
  names: ['account', 'member'],
  answers: ['tell sum', 'tell count', 'by payment', 'period', 'limits'],
  async tell(ask) {
    // "In cash" says nothing more.
    const {
      filters: { types: _, ...filters },
      without,
      today,
      runTool,
    } = ask;
    const span = toSpan(choosePeriod(ask));
    const categories = await findCategory(runTool, 'cash & atm');
    // Banks call what pays a card a withdrawal too.
    const except = await findCategory(runTool, 'credit card payment');
    const transfers = { kind: 'transfers' as const, search: 'withdrawal', except };
    // The spending search runs only where a cash category was found. After the filter, an empty
    // list means that neither search found anything.
    const found = [
      await useTool(runTool, findTransactions, { ...filters, ...span, ...transfers }),
      ...(categories
        ? [await useTool(runTool, findTransactions, { ...filters, ...span, kind: 'spending', categories })]
        : []),
    ].filter(({ data }) => data.count > 0);
    const which = `${describeNames(ask.matches, { account: 'from' })}${without} ${describePeriod(span, today)}`;
    if (found.length === 0) return composeNothing(runTool, 'Withdrawals', [`I found no withdrawals${which}.`]);
    // Each sum is turned from negative to positive and rounded to whole cents before adding, so no
    // fractions pile up: -60.10 and -20.20 become 6010 and 2020, together 8030, told as 80.3.
    const cents = sumBy(found, ({ data }) => Math.round(data.sum * -100));
    const count = countOf(
      sumBy(found, ({ data }) => data.count),
      'withdrawal',
    );
    return {
      ...compose(
        'Withdrawals',
        [`You withdrew ${bold(cents / 100)}${which}, in ${count}.`],
        found.flatMap(({ blocks }) => blocks),
      ),
      amount: cents / 100,
    };
  },
};
