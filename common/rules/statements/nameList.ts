import { toNameKey } from '../names.ts';
import { readName } from './bankTexts.ts';
import { nameSpending } from './categoryNames.ts';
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
  /** Whether people have written and sorted its rows themselves, as in a spreadsheet. */
  isSelfKept?: boolean;
  /** Absent in what was noted of earlier files. */
  businesses?: string[];
}

export const NO_NAMES: Names = { accounts: {}, categories: [], tags: [] };

/** Whether an account has a name that people gave it: in a bank's file, it may only have a number. */
const isNamed = (account: string) => /\p{L}/u.test(account);

/** Whether people have sorted what is in a file, in another app or in a spreadsheet of their own, and no bank or card. */
export const isHistory = ({ accounts, categories, tags, canTag, isSelfKept }: Names) =>
  canTag ||
  isSelfKept ||
  tags.length > 0 ||
  Object.values(accounts).filter(({ name }) => isNamed(name)).length > 1 ||
  categories.some(({ categoryGroup }) => categoryGroup);

/** Whether people keep one list for all their accounts in a file: their own, without a column that names accounts. */
export const isForAllAccounts = ({ accounts, isSelfKept }: Names) =>
  !!isSelfKept && Object.values(accounts).every(({ name }) => name === '');

/** Between a category's group and its own name. */
export const GROUPED = ' / ';

/** A household can't have nearly as many. */
const MAX_NAMES = 5000;

const hasRoom = ({ size }: { size: number }) => size < MAX_NAMES;

/** How many rows are looked at to tell whether people have written them all. */
const TELLING_ROWS = 500;
/** The share of rows with a bank's capitals or references that people may still have among their own. */
const HARDLY_ANY = 0.1;

/** The longest names that people write in capitals as well, such as "IKEA". */
const SHORT = 4;

const isInCapitals = (text: string) =>
  text.length > SHORT && text === text.toUpperCase() && text !== text.toLowerCase();

const isTextOfBank = (text: string) => isInCapitals(text) || readName(text).hasReference;

const isOfBank = ({ account, merchant, statement }: Entry) =>
  (account !== '' && !isNamed(account)) || isTextOfBank(merchant) || isTextOfBank(statement);

/** Collects what the rows of a file with these columns name, each once. */
export function createNameList(columns: Columns) {
  const accounts = new Map<string, { name: string; type: string }>();
  const categories = new Map<string, Category>();
  const tags = new Set<string>();
  const businesses = new Set<string>();
  // Nobody notes by hand on which day a bank has booked something, or whether that is still pending.
  const canBeSelfKept = [columns.inBalanceFrom, columns.status].every((column) => column === undefined);
  const texts: string[] = [];
  let countOfBank = 0;
  return {
    add(entry: Entry) {
      const { account, accountType, category, categoryGroup, categoryType, tags: names, business } = entry;
      if (texts.length < TELLING_ROWS) {
        texts.push(entry.merchant || entry.statement);
        countOfBank += Number(isOfBank(entry));
      }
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
      isSelfKept:
        canBeSelfKept &&
        countOfBank <= texts.length * HARDLY_ANY &&
        (columns.category !== undefined || nameSpending(texts)),
      businesses: [...businesses],
    }),
  };
}
