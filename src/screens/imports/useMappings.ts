import { useReloadOn } from '@/navigation/useReloadOn';
import { useAccountSelectOptions } from '@/screens/accounts/shared/useAccountSelectOptions';
import { useCategorySelectOptions } from '@/screens/categories/shared/useCategorySelectOptions';
import { useTransactionTags } from '@/screens/tags/useTransactionTags';
import { toNameKey } from '@common/rules/names';
import { createAccountFinder } from '@common/rules/statements/accountNames';
import { toOwnBalances, type SaidBalances } from '@common/rules/statements/lastBalances';
import type { Entry } from '@common/rules/statements/reading';
import type { Names } from '@common/rules/statements/nameList';
import { isAsset, NEW_ACCOUNTS } from './newAccounts';

type Chosen = Record<string, string | undefined>;

/** By the name in the file, the id of the household's own or one of the values below. */
export interface Choices {
  accounts: Chosen;
  categories: Chosen;
  tags: Chosen;
  /** What is in a new account today; null where nobody knows. */
  balances: Record<string, number | null>;
  /** What a new account is to be called, if not as in the file. */
  names: Record<string, string>;
}

export const NOTHING_CHOSEN: Choices = { accounts: {}, categories: {}, tags: {}, balances: {}, names: {} };

interface Options {
  names: Names;
  /** What the file says was left in each account. */
  saidBalances: Record<string, SaidBalances>;
  /** What the file is called, for an account that it doesn't name. */
  fileName: string;
  /** Whether this app wrote the file. */
  isOwn: boolean;
  choices: Choices;
  onChange: (choices: Choices) => void;
}

const NEW_GROUP = 'new in ';
const NEW_TAG = 'new';
const NO_TAG = 'none';
/** "Restaurants & Bars" is most likely what the household calls "Restaurants". */
const PART_BREAK = /[&/,]|\sand\s/i;
const NEW_ICON = '🏷️';
const TAG_COLOR = '#0090ff';

const toMapping = (entries: (readonly [string, unknown])[]) => JSON.stringify(Object.fromEntries(entries));

/** What a file's accounts, categories and tags are in this household, as far as their names don't tell. */
export function useMappings({ names, saidBalances, fileName, isOwn, choices, onChange }: Options) {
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

  const ownCategories = new Map(
    categories.options.flatMap(({ options }) => options.map(({ title, value }) => [toNameKey(title), value])),
  );
  const findPart = (name: string) =>
    name
      .split(PART_BREAK)
      .map((part) => ownCategories.get(toNameKey(part)))
      .find(Boolean);
  // What a file of this app names is made again where it is missing.
  const categoryRows = [...new Set(isOwn ? [] : names.categories.map(({ category }) => category))]
    .filter((name) => !ownCategories.has(toNameKey(name)))
    .map((name) => ({ name, title: name, value: choices.categories[name] ?? findPart(name) }));
  const groups = categories.options.map(({ title, options }) => ({ title, id: options[0]?.fields.group.id }));
  const categoryOptions = [
    ...categories.options,
    {
      title: 'New category',
      options: groups.flatMap(({ title, id }) => (id ? { title: `New in ${title}`, value: NEW_GROUP + id } : [])),
    },
  ];

  const ownTags = new Set(tags.map(({ name }) => toNameKey(name)));
  const tagRows = names.tags
    .filter((name) => !ownTags.has(toNameKey(name)))
    .map((name) => ({ name, title: name, value: choices.tags[name] ?? NEW_TAG }));

  const hasFailed = (!!accounts.error && accounts.options.length === 0) || categories.hasFailed || tagQuery.hasFailed;
  /** Before that, everything in the file would look new. */
  const isKnown =
    !hasFailed && !accounts.isLoadingInitialData && !categories.isLoadingInitialData && !tagQuery.isLoadingInitialData;
  /** A file of this app says by itself what its accounts were. */
  const isComplete = isOwn || accountRows.every(({ value }) => value);

  /** What somebody has typed, or what the file says was there at last. What is owed is named without a sign. */
  function balanceOf(key: string, value: string | undefined) {
    const typed = choices.balances[key];
    const said = saidBalances[key];
    if (typed !== undefined || !said) return typed ?? null;
    const [, cents] = toOwnBalances(said, isAsset(value)).at(-1) ?? [];
    return cents === undefined ? null : (isAsset(value) ? cents : 0 - cents) / 100;
  }

  /** Where a row goes: an account of the household, or one that is still to be made. */
  function accountOf({ account }: Entry) {
    const row = accountRows.find(({ name }) => name === toNameKey(account));
    const own = accounts.options.find(({ value }) => value === row?.value);
    return { id: own?.value, name: own?.title ?? row?.newName, isAsset: isAsset(row?.value) };
  }

  /** The category that somebody has chosen for what the file calls otherwise. */
  function chosenCategoryOf({ category }: Entry) {
    const value = categoryRows.find(({ name }) => name === category)?.value;
    if (value?.startsWith(NEW_GROUP)) return { name: category, icon: NEW_ICON };
    const option = categories.options.flatMap(({ options }) => options).find((each) => each.value === value);
    return option && { name: option.title, icon: option.fields.icon };
  }

  function getInput() {
    const accountOf = (key: string, value: string) => {
      const made = NEW_ACCOUNTS.find((each) => each.value === value);
      if (!made) return value;
      const name = choices.names[key]?.trim() || names.accounts[key]?.name || fileName;
      return { name, type: made.type, subtype: made.subtype, balance: choices.balances[key] };
    };
    const categoryOf = (name: string, value: string) =>
      value.startsWith(NEW_GROUP) ? { name, groupId: value.slice(NEW_GROUP.length) } : value;
    const tagOf = (name: string, value: string) =>
      value === NEW_TAG ? { name, color: TAG_COLOR } : value === NO_TAG ? null : value;
    return {
      accountNameMapping: toMapping(
        accountRows.flatMap(({ name, value }) => (value ? [[name, accountOf(name, value)]] : [])),
      ),
      categoryMapping: toMapping(
        categoryRows.flatMap(({ name, value }) => (value ? [[name, categoryOf(name, value)]] : [])),
      ),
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
    chosenCategoryOf,
    balanceOf,
    setName: (name: string, newName: string) => onChange({ ...choices, names: { ...choices.names, [name]: newName } }),
    setBalance: (name: string, balance: number | null) =>
      onChange({ ...choices, balances: { ...choices.balances, [name]: balance } }),
    categoryRows,
    categoryOptions,
    chooseCategory: choose('categories'),
    tagRows: isOwn ? [] : tagRows,
    tagOptions: [
      { title: 'New tag', value: NEW_TAG },
      { title: 'Leave out', value: NO_TAG },
      ...tags.map(({ id, name }) => ({ title: name, value: id })),
    ],
    chooseTag: choose('tags'),
    isKnown,
    isComplete,
    getInput,
    hasFailed,
    refetch: () => Promise.all([accounts.refetch(), categories.refetch(), tagQuery.refetch()]),
  };
}
