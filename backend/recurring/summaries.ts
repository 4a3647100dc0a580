import { sumBy } from 'es-toolkit';
import { fromCents } from '../frame/money.ts';
import { Refusal } from '../frame/refusal.ts';
import type { RecurringType } from '../generated/resolvers.ts';
import type { Item } from './items.ts';
import { typeOf } from './streams.ts';

const STATUSES = ['overdue', 'upcoming', 'completed'] as const;

const statusOf = ({ isCompleted, isPast }: Item): (typeof STATUSES)[number] =>
  isCompleted ? 'completed' : isPast ? 'overdue' : 'upcoming';

/** Money that only moves between the household's accounts is listed, but counts in no sum. A card's bill does count. */
export const isCounted = ({ stream, category }: Item) => stream.liabilityId !== null || category?.type !== 'transfer';

function sumUp(items: Item[], type: RecurringType) {
  const counted = items.filter((item) => isCounted(item) && typeOf(item.stream) === type);
  const total = counted.reduce((sum, { cents }) => sum + (cents ?? 0), 0);
  const completed = sumBy(counted, ({ settledCents }) => settledCents);
  return {
    count: counted.length,
    pendingAmountCount: counted.filter(({ cents }) => cents === null).length,
    total: fromCents(total),
    completed: fromCents(completed),
    remaining: fromCents(total - completed),
  };
}

const summarize = (items: Item[]) => ({
  income: sumUp(items, 'income'),
  expense: sumUp(items, 'expense'),
  creditCard: sumUp(items, 'credit_card'),
});

/** Items by their status, with sums that add up to those of all. */
export function groupItems(items: Item[], groupBy: string | null | undefined) {
  if (groupBy && groupBy !== 'status') throw new Refusal(`Recurring items can't be grouped by "${groupBy}".`);
  return {
    groups: STATUSES.map((status) => {
      const results = items.filter((item) => statusOf(item) === status);
      return { groupBy: { status }, results, summary: summarize(results) };
    }),
    aggregatedSummary: summarize(items),
  };
}

/** What is still to be paid, below zero. */
export function sumRemainingDue(items: Item[]) {
  const { expense, creditCard } = summarize(items);
  return { amount: fromCents(Math.round((expense.remaining + creditCard.remaining) * 100)) };
}
