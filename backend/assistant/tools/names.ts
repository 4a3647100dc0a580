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

// What people call the default categories, which a household may have renamed. Keys are written as `toWords` gives them.

/** Where there are two, either may be meant. */
const EVERYDAY_NAMES: Record<string, SystemCategory[]> = {
  dinner: ['restaurants'],
  lunch: ['restaurants'],
  brunch: ['restaurants'],
  breakfast: ['restaurants'],
  'take away': ['restaurants'],
  takeaway: ['restaurants'],
  'going out to eat': ['restaurants'],
  cafe: ['coffee_shops'],
  latte: ['coffee_shops'],
  petrol: ['fuel'],
  'gas station': ['fuel'],
  'fill up': ['fuel'],
  'fill up car': ['fuel'],
  'food shopping': ['groceries'],
  'grocery shopping': ['groceries'],
  'take home pay': ['paychecks'],
  'takehome pay': ['paychecks'],
  'pay check': ['paychecks'],
  payday: ['paychecks'],
  'water company': ['water'],
  'gas company': ['gas_and_electric'],
  'electric company': ['gas_and_electric'],
  'power company': ['gas_and_electric'],
  'phone company': ['phone'],
  'dinner out': ['restaurants'],
  'lunch out': ['restaurants'],
  uber: ['taxi'],
  'cell phone': ['phone'],
  mobile: ['phone'],
  dental: ['dentist'],
  hospital: ['medical'],
  workout: ['fitness'],
  'gym membership': ['fitness'],
  'car insurance': ['insurance'],
  'home insurance': ['insurance'],
  beauty: ['personal_care'],
  salon: ['personal_care'],
  cosmetic: ['personal_care'],
  makeup: ['personal_care'],
  'pet food': ['pets'],
  puppy: ['pets'],
  'plane ticket': ['travel'],
  airline: ['travel'],
  toll: ['parking'],
  fare: ['public_transit'],
  metro: ['public_transit'],
  'home repair': ['home_improvement'],
  repair: ['home_improvement', 'auto_maintenance'],
  renovation: ['home_improvement'],
  'not categorized': ['uncategorized'],
  'arent categorized': ['uncategorized'],
  'have no category': ['uncategorized'],
  'need category': ['uncategorized'],
  'without category': ['uncategorized'],
  eat: ['restaurants'],
  'eating out': ['restaurants'],
  'eat out': ['restaurants'],
  'dine out': ['restaurants'],
  'fast food': ['restaurants'],
  'dining out': ['restaurants'],
  takeout: ['restaurants'],
  coffee: ['coffee_shops'],
  gas: ['fuel'],
  'gas bill': ['gas_and_electric'],
  gasoline: ['fuel'],
  electricity: ['gas_and_electric'],
  salary: ['paychecks'],
  'business income': ['business_income'],
  freelance: ['business_income'],
  freelancing: ['business_income'],
  'freelance work': ['business_income'],
  'side business': ['business_income'],
  wage: ['paychecks'],
  clothe: ['clothing'],
  shoe: ['clothing'],
  doctor: ['medical'],
  medicine: ['medical'],
  prescription: ['medical'],
  gym: ['fitness'],
  vacation: ['travel'],
  holiday: ['travel'],
  trip: ['travel'],
  flight: ['travel'],
  airfare: ['travel'],
  hotel: ['travel'],
  streaming: ['subscriptions'],
  subscribed: ['subscriptions'],
  electric: ['gas_and_electric'],
  power: ['gas_and_electric'],
  delivery: ['restaurants'],
  paycheque: ['paychecks'],
  cab: ['taxi'],
  taxi: ['taxi'],
  wifi: ['internet'],
  daycare: ['child_care'],
  'day care': ['child_care'],
  childcare: ['child_care'],
  preschool: ['child_care'],
  babysitter: ['child_care'],
  school: ['education'],
  tuition: ['education'],
  haircut: ['personal_care'],
  'hair cut': ['personal_care'],
  hair: ['personal_care'],
  hairdresser: ['personal_care'],
  barber: ['personal_care'],
  movie: ['entertainment'],
  // "Movies"
  movy: ['entertainment'],
  cinema: ['entertainment'],
  theater: ['entertainment'],
  concert: ['entertainment'],
  dog: ['pets'],
  cat: ['pets'],
  vet: ['pets'],
  present: ['gifts'],
  'christmas gift': ['gifts'],
  'christmas present': ['gifts'],
  'birthday gift': ['gifts'],
  'birthday present': ['gifts'],
  donate: ['charity'],
  donated: ['charity'],
  donation: ['charity'],
  bus: ['public_transit'],
  train: ['public_transit'],
  subway: ['public_transit'],
  supermarket: ['groceries'],
  'car payment': ['auto_payment'],
  'house payment': ['mortgage'],
  'home payment': ['mortgage'],
  'car repair': ['auto_maintenance'],
  pharmacy: ['medical'],
};

/** These are narrower than their category: they mean the shops in it whose names have such a word. */
const SHOPS: Record<string, string[]> = {
  cinema: ['cinema', 'movie', 'theater'],
  movie: ['cinema', 'movie', 'theater'],
  movy: ['cinema', 'movie', 'theater'],
  theater: ['theater', 'playhouse'],
  concert: ['concert', 'hall', 'arena'],
  vet: ['vet', 'veterinary', 'animal'],
  hotel: ['hotel', 'inn', 'motel', 'lodge', 'resort'],
  flight: ['air', 'airline', 'airway'],
  airline: ['air', 'airline', 'airway'],
  airfare: ['air', 'airline', 'airway'],
  'plane ticket': ['air', 'airline', 'airway'],
  pharmacy: ['pharmacy', 'drug'],
  barber: ['barber', 'barbershop'],
  salon: ['salon'],
};

/** The words that tell the shops which these words mean, if they don't mean all of a category. */
export const findShopWords = (asked: string[]) => {
  const words = asked.join(' ');
  return Object.hasOwn(SHOPS, words) ? SHOPS[words] : undefined;
};

/** The whole group of such a category. */
const EVERYDAY_GROUPS: Record<string, SystemCategory> = {
  'food drink': 'restaurants',
  food: 'restaurants',
  utility: 'gas_and_electric',
  transport: 'fuel',
  health: 'medical',
  healthcare: 'medical',
  'health care': 'medical',
  house: 'mortgage',
  home: 'mortgage',
  car: 'fuel',
  kid: 'child_care',
  children: 'child_care',
};

/** What people call the kinds of account, each by its name in `ACCOUNT_TYPES`. */
const EVERYDAY_TYPES: Record<string, string> = {
  card: 'credit',
  'credit card': 'credit',
  house: 'real_estate',
  home: 'real_estate',
  property: 'real_estate',
  apartment: 'real_estate',
  bank: 'depository',
  'bank account': 'depository',
  'available balance': 'depository',
  'available money': 'depository',
  'available cash': 'depository',
  stock: 'brokerage',
  investment: 'brokerage',
  portfolio: 'brokerage',
  'stock market': 'brokerage',
  invested: 'brokerage',
  crypto: 'cryptocurrency',
  '401k': 'st_401k',
  '403b': 'st_403b',
  hsa: 'health_savings_account',
  cds: 'cd',
  'certificate deposit': 'cd',
  '529': 'st_529',
  // With the longer names, so that an account called Retirement doesn't stand for all of them.
  'retirement account': 'retirement',
  'retirement saving': 'retirement',
  'retirement money': 'retirement',
  'retirement balance': 'retirement',
  'home loan': 'mortgage',
  'car loan': 'auto',
};

/** And the kinds of what is held in them, each by its id in `HOLDING_KINDS`. */
const EVERYDAY_HOLDINGS: Record<string, string> = {
  stock: 'stocks',
  share: 'stocks',
  'mutual fund': 'mutualFunds',
  bond: 'bonds',
  'fixed income': 'bonds',
  cryptocurrency: 'crypto',
  coin: 'crypto',
};

const EVERYDAY = [EVERYDAY_NAMES, EVERYDAY_GROUPS, EVERYDAY_TYPES, EVERYDAY_HOLDINGS].flatMap(Object.keys);
export const EVERYDAY_WORDS = EVERYDAY.flatMap((name) => name.split(' '));
/** With what is no category, but must not be taken apart either. */
export const EVERYDAY_PHRASES = [...EVERYDAY.filter((name) => name.includes(' ')), 'tax refund'];

const findIn = (names: Record<string, string>) => (asked: string[]) => {
  const words = asked.join(' ');
  return Object.hasOwn(names, words) ? names[words] : undefined;
};

export const findEverydayType = findIn(EVERYDAY_TYPES);
export const findEverydayHolding = findIn(EVERYDAY_HOLDINGS);

/** Whether people call something by this word, whatever it means beside others. */
export const isEverydayName = (word: string) => EVERYDAY.includes(toWords(word).join(' '));

interface Category {
  id: string;
  name: string;
  groupId: string;
  systemCategory: string | null;
}

/** The categories and the group that these words usually stand for. */
export function findByEverydayName(asked: string[], categories: Category[], groups: { id: string; name: string }[]) {
  const words = asked.join(' ');
  const keys = Object.hasOwn(EVERYDAY_NAMES, words) ? (EVERYDAY_NAMES[words] ?? []) : [];
  const member = Object.hasOwn(EVERYDAY_GROUPS, words)
    ? categories.find(({ systemCategory }) => systemCategory === EVERYDAY_GROUPS[words])
    : undefined;
  return [
    ...categories
      .filter(({ systemCategory }) => keys.some((key) => key === systemCategory))
      .map(({ id, name }) => ({ kind: 'category' as const, id, name })),
    ...groups.filter(({ id }) => id === member?.groupId).map(({ id, name }) => ({ kind: 'group' as const, id, name })),
  ];
}
