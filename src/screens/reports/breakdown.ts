import { CategoryGroupType, CategoryType, type TransactionFilterInput } from '@common/generated/graphql';
import type { Maybe } from '@common/lib/guards';

export type CashFlowType = 'income' | 'expense';
export type BreakdownGroupKey = 'category' | 'group' | 'merchant';

export const BREAKDOWN_OPTIONS: { title: string; value: BreakdownGroupKey }[] = [
  { title: 'Category', value: 'category' },
  { title: 'Group', value: 'group' },
  { title: 'Merchant', value: 'merchant' },
];

/** What a category, a group or a merchant has to do with one side of the cash flow. */
export interface CashFlowEntry {
  id: string;
  name: string;
  icon?: string;
  logoUrl?: string;
  type: CashFlowType;
  /** In the type's own direction: below 0 where refunds outweigh the spending. */
  value: number;
  /** Of a merchant that has transactions of another type as well, which the value leaves out. */
  isOneSide?: boolean;
}

interface Entity {
  id: string;
  name: string;
}

/** Sums are signed: income is positive, spending negative. */
interface CategoryRow {
  groupBy?: Maybe<{ category?: Maybe<Entity & { icon?: Maybe<string>; group: { type: CategoryGroupType } }> }>;
  summary?: Maybe<{ sum?: Maybe<number> }>;
}
interface CategoryGroupRow {
  groupBy?: Maybe<{ categoryGroup?: Maybe<Entity & { type: CategoryGroupType }> }>;
  summary?: Maybe<{ sum?: Maybe<number> }>;
}
interface MerchantRow {
  groupBy?: Maybe<{ merchant?: Maybe<Entity & { logoUrl?: Maybe<string> }> }>;
  summary?: Maybe<{ sumIncome?: Maybe<number>; sumExpense?: Maybe<number>; sumTransfer?: Maybe<number> }>;
}

function toEntry(
  { id, name }: Entity,
  groupType: CategoryGroupType,
  sum: Maybe<number>,
  look?: Pick<CashFlowEntry, 'icon' | 'logoUrl' | 'isOneSide'>,
): CashFlowEntry[] {
  if (!sum) return [];
  const isIncome = groupType === CategoryGroupType.INCOME;
  return [{ id, name, ...look, type: isIncome ? 'income' : 'expense', value: isIncome ? sum : -sum }];
}

export const byCategoryAsEntries = (rows: readonly CategoryRow[], groupType: CategoryGroupType) =>
  rows.flatMap(({ groupBy, summary }) => {
    const category = groupBy?.category;
    if (category?.group.type !== groupType) return [];
    return toEntry(category, groupType, summary?.sum, { icon: category.icon ?? undefined });
  });

export const byCategoryGroupAsEntries = (rows: readonly CategoryGroupRow[], groupType: CategoryGroupType) =>
  rows.flatMap(({ groupBy, summary }) => {
    const group = groupBy?.categoryGroup;
    return group?.type === groupType ? toEntry(group, groupType, summary?.sum) : [];
  });

/** A merchant can stand on both sides. */
export const byMerchantAsEntries = (rows: readonly MerchantRow[], groupType: CategoryGroupType) =>
  rows.flatMap(({ groupBy, summary }) => {
    const merchant = groupBy?.merchant;
    if (!merchant) return [];
    const sum = groupType === CategoryGroupType.INCOME ? summary?.sumIncome : summary?.sumExpense;
    const sides = [summary?.sumIncome, summary?.sumExpense, summary?.sumTransfer].filter(Boolean);
    return toEntry(merchant, groupType, sum, { logoUrl: merchant.logoUrl ?? undefined, isOneSide: sides.length > 1 });
  });

const SUBJECT_KEYS = { category: 'categories', group: 'categoryGroups', merchant: 'merchants' } as const;

/** What an entry counts, among what its breakdown does. */
export const getEntryFilters = (
  filters: TransactionFilterInput,
  groupKey: BreakdownGroupKey,
  { id, type, isOneSide }: CashFlowEntry,
): TransactionFilterInput => ({
  ...filters,
  [SUBJECT_KEYS[groupKey]]: [id],
  ...(isOneSide && { categoryType: type === 'income' ? CategoryType.INCOME : CategoryType.EXPENSE }),
});
