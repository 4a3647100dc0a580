import { entity, tableBlock, text, type Cell } from '../../assistant/blocks/blocks.ts';
import { fromCents } from '../../frame/money.ts';
import type { Item } from '../../recurring/items.ts';
import { isApproved } from '../../recurring/streams.ts';
import type { Figures } from '../figures.ts';
import { weekdayOf } from '../week.ts';
import { money, type MakeCard } from './card.ts';

function describeAmount({ cents }: Item) {
  if (cents === null) return 'not known yet';
  return cents > 0 ? `+${money(fromCents(cents))}` : money(fromCents(-cents));
}

/** Day and amount share a cell, since a third column would lie half outside a small phone. */
const toRow = (item: Item): Cell[] => [
  item.stream.merchantId ? entity('merchant', item.stream.merchantId, item.stream.name) : text(item.stream.name),
  text(`${weekdayOf(item.date).slice(0, 3)}, ${describeAmount(item)}`),
];

/** What has to be paid in the week that follows, in dollars above zero. */
export const sumDue = ({ sums: { expense, creditCard } }: Figures['due']) =>
  Math.round((expense.total + creditCard.total) * -100) / 100;

function explain({ items }: Figures['due'], billCount: number) {
  const [largest] = items.toSorted((a, b) => (a.cents ?? 0) - (b.cents ?? 0));
  if (!largest?.cents || largest.cents > 0) return undefined;
  const where = `to ${largest.stream.name} on ${weekdayOf(largest.date)}`;
  if (billCount === 1) return `It goes ${where}.`;
  return `The largest payment is ${money(fromCents(-largest.cents))} ${where}.`;
}

/** The week that follows: what has to be paid, and what should come in. */
export const recurring: MakeCard = ({ due }) => {
  const { expense, creditCard, income } = due.sums;
  const count = expense.count + creditCard.count;
  const unknownCount = expense.pendingAmountCount + creditCard.pendingAmountCount;
  const total = sumDue(due);
  return {
    headline:
      total > 0
        ? `In all, ${money(total)} is due this week.`
        : count > 0
          ? 'A bill is due this week.'
          : 'Nothing is due this week.',
    message: [
      count === 0 && 'No bill or subscription falls between Sunday and Saturday.',
      explain(due, count),
      unknownCount > 0 && 'Not every amount is known yet.',
      income.total > 0 && `${money(income.total)} should come in.`,
      !due.items.every(({ stream }) => isApproved(stream)) && 'You haven’t reviewed all of this yet.',
    ],
    blocks: tableBlock([], due.items.map(toRow)),
    metrics: { due: total, income: income.total, count },
  };
};
