import { useReloadOn } from '@/navigation/useReloadOn';
import { useAccountSelectOptions } from '@/screens/accounts/shared/useAccountSelectOptions';
import { useCategorySelectOptions } from '@/screens/categories/shared/useCategorySelectOptions';
import { useTransactionTags } from '@/screens/tags/useTransactionTags';
import { toNameKey } from '@common/rules/names';
import { createAccountFinder } from '@common/rules/statements/accountNames';
import { toOwnBalances, type SaidBalances } from '@common/rules/statements/lastBalances';
import type { Entry } from '@common/rules/statements/reading';
import { isHistory, type Names } from '@common/rules/statements/nameList';
import { mapCategories } from './mapCategories';
import { findType, isAsset, NEW_ACCOUNTS } from './newAccounts';

type Chosen = Record<string, string | undefined>;

/** By the name in the file, the id of the household's own or one of the values below. */
export interface Choices {
  accounts: Chosen;
  categories: Chosen;
  tags: Chosen;
  /** What is in a new account today; null where nobody knows. */
  balances: Record<string, number | null>;
  /** Whether what nobody has chosen of the file's categories is made anew; absent for what fits the file. */
  makesCategories?: boolean;
  /** What a new account is to be called, if not as in the file. */
  names: Record<string, string>;
}

export const NOTHING_CHOSEN: Choices = { accounts: {}, categories: {}, tags: {}, balances: {}, names: {} };

interface Options {
  names: Names;
  incomes: ReadonlySet<string>;
  /** What the file says was left in each account. */
  saidBalances: Record<string, SaidBalances>;
  /** What the file is called, for an account that it doesn't name. */
  fileName: string;
  /** Whether this app wrote the file. */
  isOwn: boolean;
  choices: Choices;
  onChange: (choices: Choices) => void;
}

const NEW_TAG = 'new';
const NO_TAG = 'none';
const TAG_COLOR = '#0090ff';

const toMapping = (entries: (readonly [string, unknown])[]) => JSON.stringify(Object.fromEntries(entries));

/** What a file's accounts, categories and tags are in this household, as far as their names don't tell. */
export function useMappings({ names, incomes, saidBalances, fileName, isOwn, choices, onChange }: Options) {
  const accounts = useAccountSelectOptions();
  const categories = useCategorySelectOptions();
  const { tags, ...tagQuery } = useTransactionTags({}, 'cache-and-network');
  const choose = (kind: 'accounts' | 'categories' | 'tags') => (name: string, value: string) =>
    onChange({ ...choices, [kind]: { ...choices[kind], [name]: value } });
  useReloadOn(['accounts'], accounts.refetch);

  const findAccount = createAccountFinder(
    accounts.options.map(({ title, value }) => ({ id: value, name: title })),
    isOwn,
  );
  const accountRows = Object.entries(names.accounts).map(([key, { name }]) => ({
    name: key,
    title: name || 'All rows',
    newName: choices.names[key] ?? (name || fileName),
    value: choices.accounts[key] ?? findAccount(name || fileName),
  }));

  // What a file of this app names is made again where it is missing.
  const listed = isOwn ? { ...names, categories: [] } : names;
  const mapped = mapCategories({ names: listed, options: categories.options, choices, incomes });

  const ownTags = new Set(tags.map(({ name }) => toNameKey(name)));
  const tagRows = names.tags
    .filter((name) => !ownTags.has(toNameKey(name)))
    .map((name) => ({ name, title: name, value: choices.tags[name] ?? NEW_TAG }));

  const hasFailed = (!!accounts.error && accounts.options.length === 0) || categories.hasFailed || tagQuery.hasFailed;
  /** Before that, everything in the file would look new. */
  const isKnown =
    !hasFailed && !accounts.isLoadingInitialData && !categories.isLoadingInitialData && !tagQuery.isLoadingInitialData;
  /** A file of this app says by itself what its accounts were. */
  const missing =
    !isOwn && accountRows.some(({ value }) => !value)
      ? 'an account'
      : mapped.rows.some(({ value }) => !value)
        ? 'a category'
        : undefined;

  /** What somebody has typed, or what the file says was there at last. What is owed is named without a sign. */
  function balanceOf(key: string, value: string | undefined) {
    const typed = choices.balances[key];
    const said = saidBalances[key];
    if (typed !== undefined || !said) return typed ?? null;
    const [, cents] = toOwnBalances(said, { isAsset: isAsset(value), type: findType(value) }).at(-1) ?? [];
    return cents === undefined ? null : (isAsset(value) ? cents : 0 - cents) / 100;
  }

  /** Where a row goes: an account of the household, or one still to be made. Before the choice, it has its name in the file. */
  function accountOf({ account }: Entry) {
    const row = accountRows.find(({ name }) => name === toNameKey(account));
    const own = accounts.options.find(({ value }) => value === row?.value);
    const name = own?.title ?? (row?.value ? row.newName : account);
    return { id: own?.value, name, type: findType(row?.value) };
  }

  function getInput() {
    const accountOf = (key: string, value: string) => {
      const made = NEW_ACCOUNTS.find((each) => each.value === value);
      if (!made) return value;
      const name = choices.names[key]?.trim() || names.accounts[key]?.name || fileName;
      return { name, type: made.type, subtype: made.subtype, balance: choices.balances[key] };
    };
    const tagOf = (name: string, value: string) =>
      value === NEW_TAG ? { name, color: TAG_COLOR } : value === NO_TAG ? null : value;
    return {
      accountNameMapping: toMapping(
        accountRows.flatMap(({ name, value }) => (value ? [[name, accountOf(name, value)]] : [])),
      ),
      categoryMapping: toMapping(mapped.toInput()),
      tagMapping: toMapping(isOwn ? [] : tagRows.map(({ name, value }) => [name, tagOf(name, value)])),
    };
  }

  return {
    accountRows,
    accountOptions: [
      { title: 'New account', options: NEW_ACCOUNTS },
      { title: 'Your accounts', options: accounts.options },
    ],
    chooseAccount: choose('accounts'),
    accountOf,
    isHistory: isOwn || isHistory(names),
    balanceOf,
    setName: (name: string, newName: string) => onChange({ ...choices, names: { ...choices.names, [name]: newName } }),
    setBalance: (name: string, balance: number | null) =>
      onChange({ ...choices, balances: { ...choices.balances, [name]: balance } }),
    categories: mapped,
    makeCategories: (makesCategories: boolean) => onChange({ ...choices, makesCategories }),
    chooseCategory: choose('categories'),
    tagRows: isOwn ? [] : tagRows,
    tagOptions: [
      { title: 'New tag', value: NEW_TAG },
      { title: 'Leave out', value: NO_TAG },
      ...tags.map(({ id, name }) => ({ title: name, value: id })),
    ],
    chooseTag: choose('tags'),
    isKnown,
    missing,
    getInput,
    hasFailed,
    refetch: () => Promise.all([accounts.refetch(), categories.refetch(), tagQuery.refetch()]),
  };
}
