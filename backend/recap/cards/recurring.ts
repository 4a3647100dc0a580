import { entity, tableBlock, text, type Cell } from '../../assistant/blocks/blocks.ts';
import { fromCents } from '../../frame/money.ts';
import type { Item } from '../../recurring/items.ts';
import type { Figures } from '../figures.ts';
import { weekdayOf } from '../week.ts';
import { countOf, money, type MakeCard } from './card.ts';

const toRow = ({ stream, date, cents }: Item): Cell[] => [
  text(weekdayOf(date).slice(0, 3)),
  stream.merchantId ? entity('merchant', stream.merchantId, stream.name) : text(stream.name),
  text(cents === null ? 'Not known yet' : money(fromCents(cents))),
];

/** What has to be paid in the week that follows, in dollars above zero. */
export const sumDue = ({ sums: { expense, creditCard } }: Figures['due']) =>
  Math.round((expense.total + creditCard.total) * -100) / 100;

export const recurring: MakeCard = ({ due }) => {
  const { expense, creditCard, income } = due.sums;
  const billCount = expense.count + creditCard.count;
  const unknownCount = expense.pendingAmountCount + creditCard.pendingAmountCount;
  const total = sumDue(due);
  const largest = due.items
    .filter(({ cents }) => cents !== null && cents < 0)
    .toSorted((a, b) => (a.cents ?? 0) - (b.cents ?? 0))[0];
  return {
    headline:
      billCount === 0
        ? 'Nothing is due this week.'
        : total > 0
          ? `${money(total)} is due this week.`
          : `${countOf(billCount, 'bill')} ${billCount === 1 ? 'is' : 'are'} due this week.`,
    message: [
      billCount === 0 && 'No bill or subscription falls between Sunday and Saturday.',
      largest &&
        billCount > 1 &&
        `The largest of ${countOf(billCount, 'payment')} is ${money(fromCents(-(largest.cents ?? 0)))} to ${largest.stream.name} on ${weekdayOf(largest.date)}.`,
      unknownCount > 0 && `The amount of ${countOf(unknownCount, 'bill')} isn’t known yet.`,
      income.total > 0 && `${money(income.total)} should come in.`,
    ],
    blocks: tableBlock(['Day', 'For', 'Amount'], due.items.map(toRow)),
    metrics: { due: total, income: income.total, count: billCount },
  };
};
