/*
 * Turns a flat run of transactions into sections, either one for each date or one for each
 * transaction when the order is by amount. Both ways first drop repeated ids, so a row that came
 * twice is neither drawn nor summed twice. The date way adds up its sections with getSectionAmount
 * and holds back the amount of the last one while more rows are to come.
 */
import { groupBy, uniqBy } from 'es-toolkit';
import { CategoryGroupType, TransactionOrdering } from '@common/generated/graphql';
import type { Maybe } from '@common/lib/guards';

interface GroupableTransaction {
  id: string;
  date: string;
  amount?: Maybe<number>;
  hideFromReports?: Maybe<boolean>;
  category?: Maybe<{ group?: Maybe<{ type: CategoryGroupType }> }>;
}

export interface TransactionSection<Item> {
  key: string;
  date: string;
  data: Item[];
  /** Absent while further pages may still add to the section. */
  amount?: number;
}

export function getSectionAmount(
  transactions: readonly GroupableTransaction[],
  accumulateTransfersAmounts = true,
  hideHiddenTransactions = true,
) {
  return transactions.reduce((sum, { amount, hideFromReports, category }) => {
    // Hidden rows leave the sum but stay in the section's data.
    if (hideHiddenTransactions && hideFromReports) return sum;
    if (!accumulateTransfersAmounts && category?.group?.type === CategoryGroupType.TRANSFER) return sum;
    // Whole cents, so that a day which cancels out is 0 and not a speck of income.
    return Math.round((sum + (amount ?? 0)) * 100) / 100 || 0;
  }, 0);
}

interface DateGrouping<Item> {
  transactions: readonly Item[];
  /**
   * Gives the key of the section, which is also used as its date and for sorting, so it must sort
   * rightly as text.
   */
  groupingFn?: (transaction: Item) => string;
  /** How many match in all; with fewer given, the last section has no amount. */
  totalCount?: Maybe<number>;
  isDescending?: boolean;
  accumulateTransfersAmounts?: boolean;
  hideHiddenTransactions?: boolean;
}

export function groupTransactionsByDate<Item extends GroupableTransaction>({
  transactions,
  groupingFn = ({ date }) => date,
  totalCount,
  isDescending = true,
  accumulateTransfersAmounts,
  hideHiddenTransactions,
}: DateGrouping<Item>): TransactionSection<Item>[] {
  const groups = groupBy(withoutRepeats(transactions), groupingFn);
  // ISO dates sort as text in the order of time.
  const keys = Object.keys(groups).sort();
  if (isDescending) keys.reverse();
  // Further rows join at the end, so just the last key in display order is open. With 4 of 45 rows
  // given it has no amount; without a total, 4 < 0 is false and all amounts stand.
  const openKey = transactions.length < (totalCount ?? 0) ? keys.at(-1) : undefined;

  return keys.map((key) => {
    const data = groups[key] ?? [];
    // Options left undefined fall back to the defaults of getSectionAmount.
    const amount = getSectionAmount(data, accumulateTransfersAmounts, hideHiddenTransactions);
    return { key, date: key, data, amount: key === openKey ? undefined : amount };
  });
}

export function groupTransactionsByAmount<Item extends GroupableTransaction>(
  transactions: readonly Item[],
): TransactionSection<Item>[] {
  // The order of arrival is kept, since the rows are expected to come sorted by amount.
  return withoutRepeats(transactions).map((transaction) => ({
    key: transaction.id,
    date: transaction.date,
    data: [transaction],
    amount: transaction.amount ?? undefined,
  }));
}

export const isOrderedByAmount = (orderBy: TransactionOrdering) =>
  orderBy === TransactionOrdering.AMOUNT || orderBy === TransactionOrdering.INVERSE_AMOUNT;

/**
 * The first of the repeated rows is kept.
 */
const withoutRepeats = <Item extends GroupableTransaction>(transactions: readonly Item[]) =>
  uniqBy(transactions, ({ id }) => id);
