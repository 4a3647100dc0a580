import { roundToCents } from '../../../common/rules/money.ts';
import type { Category } from '../../categories/categories.ts';
import { formatCents } from '../../frame/money.ts';
import type { BlockLink, ReviewPage } from '../../generated/resolvers.ts';
import { block } from '../blocks.ts';
import type { Figures } from '../figures.ts';
import type { Period, ReviewedPeriod } from '../period.ts';

/** A page of the story, or nothing where the period has nothing to tell of it. */
export type MakePage = (figures: Figures, period: ReviewedPeriod) => ReviewPage | undefined;

/** Amounts come from the reports as dollars. */
export const money = (amount: number) => formatCents(roundToCents(amount));

export const percent = (share: number) => `${Math.round(share * 100)}%`;

/** The transactions of some categories. No categories would mean all, so they give no link. */
export const linkToList = (
  title: string,
  categories: readonly Category[],
  { startDate, endDate }: Pick<Period, 'startDate' | 'endDate'>,
): BlockLink | null =>
  categories.length > 0
    ? {
        title,
        blocks: [block('TransactionsListBlock', { categories: categories.map(({ id }) => id), startDate, endDate })],
      }
    : null;

/** What the reports count of some types of categories. */
export const linkToTypes = (label: string, types: Category['type'][], { categories }: Figures, period: Period) =>
  linkToList(
    `${label}, ${period.name}`,
    categories.filter(({ type }) => types.includes(type)),
    period,
  );

/** How many rows the list of what counts in the reports has, and that list: each part of a split is one of them. */
export const tellCount = (figures: Figures, period: Period) => ({
  value: figures.totals.count.toLocaleString('en-US'),
  label: figures.totals.count === 1 ? 'transaction' : 'transactions',
  link: linkToTypes('Transactions', ['income', 'expense'], figures, period),
});
