import { uniq, uniqBy } from 'es-toolkit';
import { toNameKey } from '../../../common/rules/names.ts';
import { ACCOUNT_TYPES } from '../../accounts/accountTypes.ts';
import { listAccounts } from '../../accounts/accounts.ts';
import { listBusinessEntities } from '../../businessEntities/businessEntities.ts';
import { listCategories, listCategoryGroups } from '../../categories/categories.ts';
import type { Scope } from '../../frame/context.ts';
import { listEarlierGoals } from '../../earlierGoals/earlierGoals.ts';
import type { CategoryGroupType } from '../../generated/resolvers.ts';
import { displayNameOf, listMembers } from '../../household/members.ts';
import { CASH, findSecurity } from '../../investments/securities.ts';
import { listGoals } from '../../savingsGoals/goals.ts';
import { listTags } from '../../tags/tags.ts';
import { selectMatching } from '../../transactions/filters.ts';
import { ACCOUNT_FAMILIES, toSubtypeId } from './accounts.ts';
import { defineTool, listOf, words } from './defineTool.ts';
import { HOLDING_KINDS } from './listHoldings.ts';
import {
  EVERYDAY_WORDS,
  findAim,
  findByEverydayName,
  findEverydayHolding,
  findEverydayType,
  findShopWords,
  isEverydayName,
  toWords,
} from './names.ts';
import { isProbably, isSwap } from './spelling.ts';
import { SHARED } from './transactionFilters.ts';

const NAME_KINDS = [
  'category',
  'group',
  'merchant',
  'tag',
  'account',
  'accountType',
  'member',
  'business',
  'goal',
  'security',
  'holdingKind',
  'note',
] as const;
export type NameKind = (typeof NAME_KINDS)[number];

export interface Match {
  kind: NameKind;
  id: string;
  name: string;
  /** Only a part of a merchant's name was given that others have as well, so something else may be meant. */
  isPart?: boolean;
  /** It usually covers what was named, as Pets does the vet, and other things too. */
  isUsual?: boolean;
  /** Of a category or a group. */
  type?: CategoryGroupType;
  /** Of a category. */
  groupId?: string;
}

const MAX_MATCHES = 8;

interface Named {
  id: string;
  name: string;
}

/** What the household holds, by ticker and by name. "Apple stock" is what it has of Apple. */
async function listSecurities(scope: Scope): Promise<Named[]> {
  const held = await scope.db
    .selectFrom('holding')
    .innerJoin('account', 'account.id', 'holding.accountId')
    .select('securityId')
    .distinct()
    .where('account.deletedAt', 'is', null)
    .where('securityId', '!=', CASH.id)
    .execute();
  const securities = await Promise.all(held.map(({ securityId }) => findSecurity(scope, securityId)));
  return securities.flatMap((security) => {
    if (!security) return [];
    const { id, ticker, name } = security;
    // Who asks for "my car" means none that is listed as CAR.
    const names = [ticker, name].filter((each) => each && !EVERYDAY_WORDS.includes(each.toLowerCase()));
    return names.map((each) => ({ id, name: each }));
  });
}

/** Each is a part of an account type's name, and yet doesn't stand for a Business Loan or for Money Market. */
const VAGUE_TYPE_WORDS = ['business', 'market'];

/** "Loans" and the kind of loan that is only called a loan are the same to whoever asks. */
const TYPES: Named[] = uniqBy(
  [
    ...ACCOUNT_FAMILIES,
    ...ACCOUNT_TYPES.flatMap(({ name, display, possibleSubtypes }) => [
      { id: name, name: display },
      ...possibleSubtypes.map((subtype) => ({ id: toSubtypeId(name, subtype.name), name: subtype.display })),
    ]),
  ],
  ({ name }) => toWords(name).join(' '),
).filter(({ name }) => name !== 'Other');

const LISTS: Record<NameKind, (scope: Scope) => Promise<Named[]> | Named[]> = {
  category: listCategories,
  group: listCategoryGroups,
  merchant: ({ db }) => db.selectFrom('merchant').select(['id', 'name']).where('deletedAt', 'is', null).execute(),
  tag: listTags,
  account: (scope) => listAccounts(scope),
  accountType: () => TYPES,
  member: async (scope) =>
    (await listMembers(scope)).flatMap((user) => [
      { id: user.id, name: displayNameOf(user) },
      { id: user.id, name: user.name },
    ]),
  business: listBusinessEntities,
  goal: async (scope) => [...(await listGoals(scope)), ...(await listEarlierGoals(scope))],
  security: listSecurities,
  holdingKind: () => HOLDING_KINDS,
  // There may be thousands, so they are searched.
  note: () => [],
};

/** Beside a name, these only say what kind of thing it is of: "the tag Gifts", "the savings pot", "the honey business". */
const KIND_WORDS: Record<string, NameKind[]> = {
  ...Object.fromEntries((['category', 'group', 'merchant', 'tag', 'goal'] as const).map((kind) => [kind, [kind]])),
  tagged: ['tag'],
  deductible: ['tag'],
  deduction: ['tag'],
  account: ['account', 'accountType', 'business'],
  card: ['account', 'accountType'],
  pot: ['account', 'accountType', 'goal'],
  fund: ['goal', 'account', 'security'],
  saving: ['goal', 'account'],
  business: ['business'],
  company: ['merchant', 'business', 'category'],
  shop: ['merchant', 'category'],
  store: ['merchant', 'category'],
  place: ['merchant', 'category'],
  subscription: ['merchant', 'category'],
  membership: ['merchant', 'category'],
  stock: ['security'],
  thing: ['category', 'group'],
  stuff: ['category', 'group'],
};

/** A name without such a word before or after it, and the kinds that this leaves. */
function splitOffKind(name: string, kinds: NameKind[]) {
  const words = name.replace(/^the\s+/i, '').split(/\s+/);
  const kindsOf = (word = '') => KIND_WORDS[toWords(word).join(' ')];
  const [first, last] = [kindsOf(words[0]), kindsOf(words.at(-1))];
  if (words.length < 2 || !(first ?? last)) return undefined;
  // "The business account" is one of the business.
  const isLast = !first || (last && words.length === 2);
  const said = (isLast ? last : first) ?? [];
  return {
    name: (isLast ? words.slice(0, -1) : words.slice(1)).join(' '),
    kinds: kinds.filter((kind) => said.includes(kind)),
    isSure: said.length === 1,
  };
}

const isIn = (asked: string[], candidate: string[]) => asked.every((word) => candidate.includes(word));

/** "Parking" is Parking & Tolls, but "day" isn't Rainy Day Savings. */
const isMostOf = (asked: string[], candidate: string[]) =>
  isIn(asked, candidate) && 2 * asked.length >= candidate.length;

/**
 * "Coper ketle" as the words of the household's names: "copper kettle". Nobody is told of these corrections, so "rest" stays
 * what it is and isn't Rent, while "fule" is fuel.
 */
const correctWords = (asked: string[], known: string[]) =>
  asked.map((word) =>
    known.includes(word) ? word : (known.find((each) => (word.length < 5 ? isSwap : isProbably)(word, each)) ?? word),
  );

/** A wrong letter often makes a word of its own: "horses" aren't Housing. */
const isOther = (word: string, known = '') =>
  word !== known && word.length < 7 && word.length === known.length && !isSwap(word, known);

/** "My wife" is the other one of two, and "me" whoever asks. */
const PARTNERS = ['wife', 'husband', 'partner', 'spouse', 'she', 'her', 'he', 'him'];
const ASKER = ['me', 'i', 'myself', 'mine', 'personally'];

async function findPartner(scope: Scope, asked: string[]) {
  const word = asked.join(' ');
  if (word === 'shared') return [{ id: SHARED, name: 'everybody together' }];
  if (![...PARTNERS, ...ASKER].includes(word)) return [];
  const meant = (await listMembers(scope)).filter(({ id }) => (id === scope.userId) === ASKER.includes(word));
  return meant.length === 1 ? meant.map((user) => ({ id: user.id, name: displayNameOf(user) })) : [];
}

/** "The cinema" is the one shop of its category that is called so, if there is one. */
async function findShop({ db }: Scope, asked: string[], categoryId: string | undefined): Promise<Match[] | undefined> {
  const words = findShopWords(asked);
  if (!categoryId || !words) return undefined;
  const merchants = await db
    .selectFrom('merchant')
    .select(['id', 'name'])
    .where('deletedAt', 'is', null)
    .where('id', 'in', (eb) => eb.selectFrom('transaction').select('merchantId').where('categoryId', '=', categoryId))
    .execute();
  const found = merchants.filter(({ name }) => toWords(name).some((word) => words.includes(word)));
  return found.length === 1 ? found.map((merchant) => ({ kind: 'merchant', ...merchant })) : undefined;
}

/** What these words usually stand for, whatever the household calls it. */
async function findUsual(scope: Scope, asked: string[], kinds: NameKind[]): Promise<Match[]> {
  const categories = findByEverydayName(asked, await listCategories(scope), await listCategoryGroups(scope));
  const type = findEverydayType(asked);
  const types = (await LISTS.accountType(scope)).filter(({ id }) => id === type);
  const holdingKind = findEverydayHolding(asked);
  const branch = findShopWords(asked) ?? [];
  const found = [
    // "The airline" among what is held is Zephyrine Airways.
    ...(await listSecurities(scope))
      .filter(({ name }) => toWords(name).some((word) => branch.includes(word)))
      .map((record) => ({ kind: 'security' as const, ...record })),
    ...((await findShop(scope, asked, categories[0]?.id)) ?? categories),
    ...types.map((record) => ({ kind: 'accountType' as const, ...record })),
    ...HOLDING_KINDS.filter(({ id }) => id === holdingKind).map((record) => ({
      kind: 'holdingKind' as const,
      ...record,
    })),
    ...(await LISTS.goal(scope))
      .filter(({ name }) => toWords(name).join(' ') === findAim(asked))
      .map((record) => ({ kind: 'goal' as const, ...record })),
    ...(await findPartner(scope, asked)).map((record) => ({ kind: 'member' as const, ...record })),
  ];
  return found.filter(({ kind }) => kinds.includes(kind)).map((match) => ({ ...match, isUsual: true }));
}

/** What stands in so many is how a bank begins them all, and nobody's name is so long. */
const MAX_NOTED = 500;

/** What nothing is called may stand in the notes of transactions, or in what a bank wrote. */
async function findNote(scope: Scope, asked: string[], typed: string): Promise<Match[]> {
  for (const id of uniq([asked.join(' '), typed])) {
    if (id.length > MAX_NOTED) return [];
    const matching = selectMatching(scope, { search: id }).select(['notes', 'statement']);
    const found = await matching.limit(MAX_NOTED).execute();
    const isAll = (column: 'notes' | 'statement') =>
      found.length > 0 && found.length < MAX_NOTED && found.every((row) => isIn(asked, toWords(row[column] ?? '')));
    const place = isAll('notes') ? 'in the notes' : isAll('statement') && 'on the bank statement';
    if (place) return [{ kind: 'note', id, name: `“${typed.replace(/['’]s$/, '')}” ${place}` }];
  }
  return [];
}

/** These are called what others are called as well. */
const SHARED_NAMES: NameKind[] = ['tag', 'accountType'];

/**
 * The records that a name fits best: those of exactly this name, else of the same words, else those whose names are
 * mostly these words. A part of a merchant's name counts only where nothing else fits.
 */
async function findMatches(scope: Scope, typed: string, allowed: NameKind[]): Promise<Match[]> {
  const lists = await Promise.all(
    allowed.map(async (kind) => (await LISTS[kind](scope)).map(({ id, name }) => ({ kind, id, name }))),
  );
  // "Business income" is a category, and not what a business called Income earns.
  const isWhole = isEverydayName(typed) || lists.flat().some((record) => toNameKey(record.name) === toNameKey(typed));
  const split = isWhole ? undefined : splitOffKind(typed, allowed);
  // A "Savings account" may be called that, and "my Gifts tag" is no category.
  const { name, kinds } = split?.isSure ? split : { name: typed, kinds: allowed };
  const asked = toWords(name);
  const phrase = asked.join(' ');
  if (!phrase) return [];
  const records = lists.flat().filter(({ kind }) => kinds.includes(kind));
  const typeNames = (await LISTS.accountType(scope)).map((type) => toWords(type.name).join(' '));
  // "Emberpizza" is Ember Pizza.
  const same = records.filter((record) => toWords(record.name).join('') === asked.join(''));
  const ranks: (() => Match[] | Promise<Match[]>)[] = [
    // "The business" is one that the household tracks, whatever it pays for, and not the group of categories.
    () => records.filter(({ kind }) => kind === 'business' && phrase === 'business'),
    () => (same.every(({ kind }) => SHARED_NAMES.includes(kind)) ? [] : same.filter(({ kind }) => kind !== 'tag')),
    // "Vacation" may be what has that tag, or what was spent on travel, and "the car" what it is worth, or what it costs.
    async () => [...same, ...(await findUsual(scope, asked, kinds))],
    () => {
      const found = records.filter(
        ({ kind, name: own }) =>
          kind !== 'merchant' &&
          // "Savings" are all accounts of that type, and not Old Savings alone.
          !(kind === 'account' && (typeNames.includes(phrase) || findEverydayType(asked))) &&
          !(kind === 'accountType' && VAGUE_TYPE_WORDS.includes(phrase)) &&
          isMostOf(asked, toWords(own)),
      );
      // "The card" may be any of them, however long their names are, and "the studio" the business as well as its account.
      const isOfKind = (kind: NameKind) =>
        found.some((match) => match.kind === kind || (match.kind === 'account' && kind === 'business'));
      return records.filter((record) => isOfKind(record.kind) && isIn(asked, toWords(record.name)));
    },
    () =>
      records
        .filter(({ kind, name: own }) => (kind === 'merchant' || split?.isSure) && isIn(asked, toWords(own)))
        // "Pizza" is the one shop with that word in its name, unless the word means more.
        .map((record, _, found) => ({
          ...record,
          isPart:
            found.length > 1 || (isEverydayName(phrase) && !toWords(record.name).join(' ').startsWith(`${phrase} `)),
        })),
    async () => (kinds.includes('note') ? findNote(scope, asked, name) : []),
    async () => {
      const corrected = correctWords(asked, [...EVERYDAY_WORDS, ...records.flatMap((record) => toWords(record.name))]);
      if (corrected.join(' ') === phrase) return [];
      const found = await findMatches(scope, corrected.join(' '), kinds);
      return asked.some((word, index) => isOther(word, corrected[index]))
        ? found.map((match) => ({ ...match, isPart: true }))
        : found;
    },
    () => (split && !split.isSure ? findMatches(scope, split.name, split.kinds) : []),
  ];
  for (const rank of ranks) {
    // A member is listed by both names.
    const found = uniqBy(await rank(), ({ kind, id }) => `${kind} ${id}`);
    if (found.length > 0) return found;
  }
  return [];
}

/** Where money was earned or spent, and not only moved. */
const listMerchantNames = ({ db }: Scope) =>
  db
    .selectFrom('merchant')
    .select('name')
    .where('deletedAt', 'is', null)
    .where(({ exists, selectFrom }) =>
      exists(
        selectFrom('transaction')
          .innerJoin('category', 'category.id', 'transaction.categoryId')
          .innerJoin('categoryGroup', 'categoryGroup.id', 'category.groupId')
          .whereRef('transaction.merchantId', '=', 'merchant.id')
          .where('categoryGroup.type', '!=', 'transfer')
          .select('transaction.id'),
      ),
    )
    .execute();

/** What the household calls its things, apart from transfers, which nobody counts. */
export async function listNames(scope: Scope) {
  const kinds = ['group', 'tag', 'account', 'business', 'goal'] as const;
  const lists = await Promise.all(kinds.map(async (kind) => LISTS[kind](scope)));
  const categories = (await listCategories(scope)).filter(({ type }) => type !== 'transfer');
  const members = await LISTS.member(scope);
  return {
    things: [...categories, ...(await listMerchantNames(scope)), ...lists.flat()].map(({ name }) => name),
    members: [...members.map(({ name }) => name), ...PARTNERS, ...ASKER],
  };
}

/** "The joint account" is at a bank. Whoever means the brokerage says so. */
async function preferBank(scope: Scope, found: Match[]) {
  if (found.length < 2 || !found.every(({ kind }) => kind === 'account')) return found;
  const accounts = await listAccounts(scope, { ids: found.map(({ id }) => id) });
  const atBank = found.filter((match) => accounts.some(({ id, type }) => id === match.id && type === 'depository'));
  return atBank.length > 0 ? atBank : found;
}

export const lookUpName = defineTool({
  name: 'lookUpName',
  description:
    'Finds what the household means by a name, with the ids that the other tools take. A group is a group of ' +
    'categories; the id of an accountType is a type. Ask the member when several things fit, or only a part of a name.',
  parameters: {
    name: words('The name as the member wrote it', true),
    kinds: listOf(`Only these kinds: ${NAME_KINDS.join(', ')}`),
  },
  describe: ({ name }) => ({ title: `Looking up “${name}”` }),
  async run(scope, { name = '', kinds }) {
    const allowed = NAME_KINDS.filter((kind) => !kinds?.length || kinds.includes(kind));
    const found = await preferBank(scope, await findMatches(scope, name, allowed));
    const [categories, groups] = [await listCategories(scope), await listCategoryGroups(scope)];
    const matches = found.map((match) => {
      const { type, groupId }: Pick<Match, 'type' | 'groupId'> =
        categories.find(({ id }) => id === match.id) ?? groups.find(({ id }) => id === match.id) ?? {};
      return type ? { ...match, type, groupId } : match;
    });
    return { data: { count: matches.length, matches: matches.slice(0, MAX_MATCHES) }, blocks: [] };
  },
});
