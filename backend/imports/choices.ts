import { number, object, string, type Schema } from 'yup';
import { SINCE_EVER } from '../../common/rules/accountTypes.ts';
import { toNameKey } from '../../common/rules/names.ts';
import { createAccountFinder } from '../../common/rules/statements/accountNames.ts';
import type { Entry } from '../../common/rules/statements/reading.ts';
import { listAccounts, requireAccount } from '../accounts/accounts.ts';
import { createManualAccount } from '../accounts/editing.ts';
import { listBusinessEntities, upsertBusinessEntity } from '../businessEntities/businessEntities.ts';
import { listCategories, listCategoryGroups, requireCategory } from '../categories/categories.ts';
import { createCategory } from '../categories/editing.ts';
import { createCategoryGroup } from '../categories/groups.ts';
import type { Scope } from '../frame/context.ts';
import { Refusal } from '../frame/refusal.ts';
import { readTypeLabel } from '../downloads/accountNames.ts';
import type { ParseStatementInput } from '../generated/resolvers.ts';
import { createTag, listTags } from '../tags/tags.ts';
import { GROUPED, isForAllAccounts, type Names } from '../../common/rules/statements/nameList.ts';
import type { FileImport } from './imports.ts';

const newAccount = object({
  name: string().required(),
  type: string().required(),
  subtype: string().nullable(),
  /** The account's balance today, as somebody typed it; null if they only say that the file's is wrong. */
  balance: number().nullable(),
});
type NewAccount = (typeof newAccount)['__outputType'];
const newCategory = object({ name: string().required(), groupId: string().required() });
const newTag = object({ name: string().required(), color: string().required() });

/** By the name that a file uses: the id of the household's own record, what to make of it, or null to leave it out. */
type Mapping<New> = Record<string, string | New | null>;

export interface Choices {
  /** Rows that name no account have the one of the empty name. */
  accounts: Mapping<NewAccount>;
  categories: Mapping<(typeof newCategory)['__outputType']>;
  tags: Mapping<(typeof newTag)['__outputType']>;
  /** Whether what is new is brought in as soon as it is known. */
  isApproved: boolean;
  /**
   * The accounts whose balance somebody typed before the rows of that day, which therefore change it. `moved` has these
   * balances.
   */
  movedIds: readonly string[];
  moved: Record<string, { number: number; day: string }>;
  /** Whether duplicates come in as well. */
  bringsKnown: boolean;
  /** Whether what an earlier file had brought, and somebody has deleted since, comes again. */
  bringsDeleted: boolean;
  /** The lines of rows that somebody wants although the account seems to have them. */
  wantedLines: readonly number[];
  /** The balances that somebody typed for new accounts, by their ids. */
  balances: Record<string, number | null>;
}

export const NO_CHOICES: Choices = {
  accounts: {},
  categories: {},
  tags: {},
  isApproved: false,
  movedIds: [],
  moved: {},
  bringsKnown: false,
  bringsDeleted: false,
  wantedLines: [],
  balances: {},
};

const MAX_NAMES = 5000;
const NEW_ICON = '🏷️';
const NEW_COLOR = '#0090ff';

function readMapping<New>(text: string | null | undefined, schema: Schema<New>, field: string): Mapping<New> {
  try {
    const entries = Object.entries(JSON.parse(text || '{}') as Record<string, unknown>).slice(0, MAX_NAMES);
    const read = (choice: unknown) =>
      typeof choice === 'string' || choice === null ? choice : schema.validateSync(choice, { strict: true });
    return Object.fromEntries(entries.map(([name, choice]) => [toNameKey(name), read(choice)]));
  } catch {
    throw new Refusal('This choice could not be read.', { field });
  }
}

/** What an input chooses. Of the mappings, what is absent stays as it was chosen before. */
export const readChoices = (input: ParseStatementInput, before: Choices): Choices => ({
  ...before,
  accounts: {
    ...before.accounts,
    ...(input.accountId ? { '': input.accountId } : {}),
    ...readMapping(input.accountNameMapping, newAccount, 'accountNameMapping'),
  },
  categories: { ...before.categories, ...readMapping(input.categoryMapping, newCategory, 'categoryMapping') },
  tags: { ...before.tags, ...readMapping(input.tagMapping, newTag, 'tagMapping') },
  isApproved: input.allowWarnings ?? false,
  movedIds: input.movedAccountIds ?? before.movedIds,
  bringsKnown: input.skipCheckForDuplicates ?? before.bringsKnown,
  bringsDeleted: input.bringsDeleted ?? before.bringsDeleted,
  wantedLines: input.wantedLines ?? before.wantedLines,
});

/**
 * Completes the choices by the accounts that have the file's names. A file of this app says what the others were, and
 * they are made again; for any other file somebody has to choose. An account that was to be made may have come with
 * another file since.
 */
export async function settleAccounts(scope: Scope, { choices, names, isOwn, createdAt }: FileImport) {
  const { accounts } = choices;
  const own = await listAccounts(scope);
  const findAccount = createAccountFinder(own, isOwn);
  const findMade = ({ name, type }: NewAccount) =>
    own.find(
      (account) =>
        account.createdAt >= createdAt && account.type === type && toNameKey(account.name) === toNameKey(name),
    )?.id;
  const settled: Choices['accounts'] = {};
  for (const [key, { name, type }] of Object.entries(names.accounts)) {
    const known = accounts[key] === undefined ? findAccount(name) : accounts[key];
    const former = isOwn ? readTypeLabel(type) : undefined;
    const wanted = known === undefined && former ? { name, ...former } : known;
    const choice = typeof wanted === 'object' && wanted ? (findMade(wanted) ?? wanted) : wanted;
    if (choice === undefined) {
      throw new Refusal(name ? `Please choose an account for "${name}".` : 'Please choose an account.', {
        field: 'accountNameMapping',
      });
    }
    if (typeof choice === 'string') await requireAccount(scope, choice);
    settled[key] = choice;
  }
  return settled;
}

/**
 * Makes what the choices want made and nobody has made since, and puts the ids in its place. What is left of a list for
 * all accounts, once their own transactions are left out, says nothing of what anybody has. If nothing is left, it needs
 * no account.
 */
export async function makeChosen(scope: Scope, file: FileImport): Promise<Choices> {
  const { choices, isOwn, knownCount, names, newCount } = file;
  const isRest = knownCount > 0 && isForAllAccounts(names);
  const { accounts, categories, tags, balances } = structuredClone(choices);
  const madeIds = new Map<string, string>();
  for (const [name, choice] of Object.entries(accounts)) {
    if (typeof choice !== 'object' || !choice) continue;
    if (isRest && newCount === 0) {
      accounts[name] = null;
      continue;
    }
    const { balance, ...input } = choice;
    // Who gives one name to two cards has one bill for both.
    const key = `${input.type} ${input.subtype} ${toNameKey(input.name)}`;
    // A file of this app says how old an account is. For any other, `backend/beginnings` finds that out.
    const heldSince = isOwn ? undefined : SINCE_EVER;
    const includeInNetWorth = !isRest || typeof balance === 'number';
    const id = madeIds.get(key) ?? (await createManualAccount(scope, { ...input, heldSince, includeInNetWorth })).id;
    madeIds.set(key, id);
    accounts[name] = id;
    if (balance !== undefined) balances[id] = balance;
  }
  for (const [name, choice] of Object.entries(categories)) {
    if (typeof choice === 'string') await requireCategory(scope, choice, 'categoryMapping');
    if (typeof choice !== 'object' || !choice) continue;
    const made =
      (await listCategories(scope)).find(
        (category) =>
          !category.isDisabled &&
          category.groupId === choice.groupId &&
          toNameKey(category.name) === toNameKey(choice.name),
      ) ?? (await createCategory(scope, { name: choice.name, group: choice.groupId, icon: NEW_ICON }));
    categories[name] = made.id;
  }
  for (const [name, choice] of Object.entries(tags)) {
    if (typeof choice !== 'object' || !choice) continue;
    const made =
      (await listTags(scope)).find((tag) => toNameKey(tag.name) === toNameKey(choice.name)) ??
      (await createTag(scope, choice));
    tags[name] = made.id;
  }
  return { ...choices, accounts, categories, tags, balances };
}

/** Gives the look-ups from the file's names to the household's categories and tags. */
export async function createLookUps(scope: Scope, { categories, tags }: Choices) {
  const groupNames = new Map((await listCategoryGroups(scope)).map(({ id, name }) => [id, name]));
  const own = await listCategories(scope);
  const usable = own.filter(({ isDisabled }) => !isDisabled);
  const ownTags = await listTags(scope);
  const categoryIds = new Set(usable.map(({ id }) => id));
  const tagIds = new Set(ownTags.map(({ id }) => id));
  const tagsByName = new Map(ownTags.map(({ id, name }) => [toNameKey(name), id]));
  const businesses = new Map((await listBusinessEntities(scope)).map(({ id, name }) => [toNameKey(name), id]));
  // Of two categories with one name, the first has it alone.
  const categoriesByName = new Map(
    usable.toReversed().flatMap(({ id, name, groupId }) => [
      [toNameKey(name), id],
      [toNameKey(groupNames.get(groupId) + GROUPED + name), id],
    ]),
  );

  /** What somebody has deleted since counts as not chosen. */
  function find(
    choices: Choices['tags'] | Choices['categories'],
    ids: Set<string>,
    own: Map<string, string>,
    key: string,
  ) {
    const choice = choices[key];
    if (choice === undefined) return own.get(key);
    return typeof choice === 'string' && ids.has(choice) ? choice : undefined;
  }
  return {
    isCategory: (id: string) => own.some((category) => category.id === id),
    /** With `isExact`, only the category of that name in that group. */
    categoryIdOf({ category, categoryGroup }: Pick<Entry, 'category' | 'categoryGroup'>, { isExact = false } = {}) {
      if (!category) return undefined;
      const keys = [categoryGroup + GROUPED + category, ...(isExact ? [] : [category])].map(toNameKey);
      return keys.map((key) => find(categories, categoryIds, categoriesByName, key)).find(Boolean);
    },
    tagIdsOf: ({ tags: names }: Pick<Entry, 'tags'>) => [
      ...new Set(names.flatMap((name) => find(tags, tagIds, tagsByName, toNameKey(name)) ?? [])),
    ],
    businessIdOf: (name: string) => businesses.get(toNameKey(name)),
  };
}

/**
 * Makes the categories, tags and businesses of a file of this app that the household doesn't have, as far as nobody
 * chose others.
 */
export async function makeFormer(scope: Scope, choices: Choices, { categories, tags, businesses = [] }: Names) {
  const { businessIdOf, categoryIdOf, tagIdsOf } = await createLookUps(scope, choices);
  for (const former of categories) {
    const isChosen = [former.category, former.categoryGroup + GROUPED + former.category].some(
      (name) => choices.categories[toNameKey(name)] !== undefined,
    );
    // Two groups may each have a category of one name.
    const isExact = categories.some((other) => other !== former && other.category === former.category);
    if (isChosen || categoryIdOf(former, { isExact })) continue;
    const groups = await listCategoryGroups(scope);
    const group =
      groups.find(({ name }) => toNameKey(name) === toNameKey(former.categoryGroup)) ??
      (await createCategoryGroup(scope, { name: former.categoryGroup, type: former.categoryType }));
    await createCategory(scope, { name: former.category, group: group.id, icon: NEW_ICON });
  }
  for (const name of tags) {
    const isChosen = choices.tags[toNameKey(name)] !== undefined;
    if (!isChosen && tagIdsOf({ tags: [name] }).length === 0) await createTag(scope, { name, color: NEW_COLOR });
  }
  for (const name of businesses) if (!businessIdOf(name)) await upsertBusinessEntity(scope, { name });
}
