import { normalize } from '../../../common/rules/names.ts';
import type { SystemCategory } from '../../categories/defaults.ts';

/** Says nothing in a name: "the Fig & Thistle" is "Fig Thistle". */
const EMPTY_WORDS = new Set(['the', 'a', 'an', 'and', 'of', 'my', 'our', 'stuff', 'fund', 'n']);

/** A mark or a word that no name is told by. */
export const isEmptyWord = (text: string) => toWords(text).every((word) => EMPTY_WORDS.has(word));

function toSingular(word: string) {
  if (word.length < 4 || word.endsWith('ss')) return word;
  if (word.endsWith('ies')) return `${word.slice(0, -3)}y`;
  return /(?:ss|x|ch|sh)es$/.test(word) ? word.slice(0, -2) : word.replace(/s$/, '');
}

/** The words by which names are compared: `toWords("Gus's Cafés & Bars")` is `['gus', 'cafe', 'bar']`. */
export function toWords(text: string) {
  const plain = normalize(text, 'NFKD')
    .replace(/\p{M}/gu, '')
    .toLowerCase()
    .replace(/['’]s\b|['’]/g, '');
  const words = plain.match(/[\p{L}\p{N}]+/gu) ?? [];
  const telling = words.filter((word) => !EMPTY_WORDS.has(word));
  return (telling.length > 0 ? telling : words).map(toSingular);
}

/** `byName({ pets: 'dog, cats' })` tells that "dog" and "cat" both stand for pets. A name may stand for several. */
function byName<Id extends string>(names: Partial<Record<Id, string>>) {
  const entries = Object.entries<string | undefined>(names) as [Id, string][];
  const pairs = entries.flatMap(([id, list]) =>
    list.split(/,\s*/).map((name) => ({ id, name: toWords(name).join(' ') })),
  );
  return new Map(
    [...Map.groupBy(pairs, ({ name }) => name)].map(([name, found]) => [name, found.map(({ id }) => id)] as const),
  );
}

/** What people call the default categories, which a household may have renamed. */
const CATEGORIES = byName<SystemCategory>({
  restaurants: `breakfast, brunch, lunch, lunch out, dinner, dinner out, eat, eat out, eating out, going out to eat, dine out, dining out,
    fast food, take away, takeaway, takeout, delivery, drinks, on going out, spend going out`,
  coffee_shops: 'coffee, cafe, latte',
  groceries: 'food shopping, grocery shopping, supermarket',
  fuel: 'gas, gasoline, petrol, gas station, fill up, fill up car',
  parking: 'toll',
  taxi: 'uber, cab, taxi',
  public_transit: 'bus, train, subway, metro, fare',
  auto_payment: 'car payment',
  auto_maintenance: 'car repair, repair',
  insurance: 'car insurance, home insurance',
  mortgage: 'house payment, home payment',
  home_improvement: 'home repair, repair, renovation',
  gas_and_electric:
    'electricity, electric, power, gas bill, gas company, electric company, power company, gas and electricity, electricity and gas',
  water: 'water company',
  phone: 'cell phone, mobile, phone plan, phone company',
  internet: 'wifi',
  subscriptions: 'streaming, subscribed',
  medical: 'doctor, medicine, prescription, hospital, pharmacy',
  dentist: 'dental',
  fitness: 'gym, gym membership, workout',
  personal_care: 'haircut, hair cut, hair, hairdresser, barber, salon, beauty, cosmetics, makeup',
  clothing: 'clothes, shoes',
  pets: 'dog, cat, puppy, pet food, vet',
  child_care: 'daycare, day care, childcare, preschool, babysitter',
  education: 'school, tuition',
  entertainment: 'movie, movies, cinema, theater, concert, fun',
  travel: 'vacation, holiday, trip, flight, airfare, airline, plane ticket, hotel',
  gifts: 'present, christmas gift, christmas present, birthday gift, birthday present',
  charity: 'donate, donated, donation',
  paychecks: 'salary, wages, pay check, paycheque, payday, take home pay, takehome pay',
  business_income: 'business income, side business, freelance, freelancing, freelance work',
  uncategorized: 'not categorized, arent categorized, have no category, need category, without category',
});

/** And their groups, each by one of its categories. */
const GROUPS = byName<SystemCategory>({
  restaurants: 'food, food and drink',
  gas_and_electric: 'utilities',
  fuel: 'transport, car',
  medical: 'health, healthcare, health care',
  mortgage: 'house, home',
  child_care: 'kids, children',
});

/** These are narrower than their category: they mean the shops in it whose names have one of these words. */
const SHOPS = byName({
  'cinema movie theater': 'cinema, movie, movies',
  'theater playhouse': 'theater',
  'concert hall arena': 'concert',
  'vet veterinary animal': 'vet',
  'hotel inn motel lodge resort': 'hotel',
  'air airline airway': 'flight, airline, airfare, plane ticket',
  'pharmacy drug': 'pharmacy',
  'barber barbershop': 'barber',
  salon: 'salon',
});

/** The kinds of account, each by its name in `ACCOUNT_TYPES`. */
const TYPES = byName({
  credit: 'card, credit card',
  real_estate: 'house, home, property, apartment',
  depository: 'bank, bank account, available balance, available money, available cash',
  brokerage: 'stocks, investments, portfolio, stock market, invested',
  cryptocurrency: 'crypto',
  st_401k: '401k',
  st_403b: '403b',
  st_529: '529',
  health_savings_account: 'hsa',
  cd: 'cds, certificate of deposit',
  // With the longer names, so that an account called Retirement doesn't stand for all of them.
  retirement: 'retirement account, retirement savings, retirement money, retirement balance',
  mortgage: 'home loan',
  auto: 'car loan',
});

/** And the kinds of what is held in them, each by its id in `HOLDING_KINDS`. */
const HOLDINGS = byName({
  stocks: 'stocks, shares',
  mutualFunds: 'mutual funds',
  bonds: 'bonds, fixed income',
  crypto: 'cryptocurrency, coins',
});

const EVERYDAY = [CATEGORIES, GROUPS, TYPES, HOLDINGS].flatMap((names) => [...names.keys()]);
export const EVERYDAY_WORDS = EVERYDAY.flatMap((name) => name.split(' '));
/** With what is no category, but must not be taken apart either. */
export const EVERYDAY_PHRASES = [...EVERYDAY.filter((name) => name.includes(' ')), 'tax refund', 'hardware store'];

/** Whether people call something by this word, whatever it means beside others. */
export const isEverydayName = (word: string) => EVERYDAY.includes(toWords(word).join(' '));

/** The words that tell the shops which these words mean, if they don't mean all of a category. */
export const findShopWords = (asked: string[]) => SHOPS.get(asked.join(' '))?.flatMap((words) => words.split(' '));

export const findEverydayType = (asked: string[]) => TYPES.get(asked.join(' '))?.[0];
export const findEverydayHolding = (asked: string[]) => HOLDINGS.get(asked.join(' '))?.[0];

interface Category {
  id: string;
  name: string;
  groupId: string;
  systemCategory: string | null;
}

/** The categories and the group that these words usually stand for. */
export function findByEverydayName(asked: string[], categories: Category[], groups: { id: string; name: string }[]) {
  const words = asked.join(' ');
  const isOf =
    (ids: SystemCategory[] = []) =>
    ({ systemCategory }: Category) =>
      ids.some((id) => id === systemCategory);
  const member = categories.find(isOf(GROUPS.get(words)));
  return [
    ...categories.filter(isOf(CATEGORIES.get(words))).map(({ id, name }) => ({ kind: 'category' as const, id, name })),
    ...groups.filter(({ id }) => id === member?.groupId).map(({ id, name }) => ({ kind: 'group' as const, id, name })),
  ];
}
