import { toNameKey } from '../names.ts';
import type { Columns } from './columns.ts';
import type { Entry } from './reading.ts';

type Category = Pick<Entry, 'category' | 'categoryGroup' | 'categoryType'>;

/** What a file names. */
export interface Names {
  accounts: Record<string, { name: string; type: string }>;
  categories: Category[];
  tags: string[];
  /** Whether it has a column for tags, which no bank has. */
  canTag?: boolean;
  /** Absent in what was noted of earlier files. */
  businesses?: string[];
}

export const NO_NAMES: Names = { accounts: {}, categories: [], tags: [] };

/** Whether a file is the history of another app, in which people have sorted what they paid, and no bank's or card's. */
export const isHistory = ({ accounts, categories, tags, canTag }: Names) =>
  canTag ||
  tags.length > 0 ||
  Object.keys(accounts).length > 1 ||
  categories.some(({ categoryGroup }) => categoryGroup);

/** Between a category's group and its own name. */
export const GROUPED = ' / ';

/** A household can't have nearly as many. */
const MAX_NAMES = 5000;

const hasRoom = ({ size }: { size: number }) => size < MAX_NAMES;

/** Collects what the rows of a file with these columns name, each once. */
export function createNameList(columns: Columns) {
  const accounts = new Map<string, { name: string; type: string }>();
  const categories = new Map<string, Category>();
  const tags = new Set<string>();
  const businesses = new Set<string>();
  return {
    add({ account, accountType, category, categoryGroup, categoryType, tags: names, business }: Entry) {
      if (!accounts.has(account) && hasRoom(accounts)) accounts.set(account, { name: account, type: accountType });
      const grouped = categoryGroup + GROUPED + category;
      if (category && !categories.has(grouped) && hasRoom(categories)) {
        categories.set(grouped, { category, categoryGroup, categoryType });
      }
      for (const name of names) if (hasRoom(tags)) tags.add(name);
      if (business && hasRoom(businesses)) businesses.add(business);
    },
    list: (): Names => ({
      accounts: Object.fromEntries([...accounts].map(([name, account]) => [toNameKey(name), account])),
      categories: [...categories.values()],
      tags: [...tags],
      canTag: columns.tags !== undefined,
      businesses: [...businesses],
    }),
  };
}
