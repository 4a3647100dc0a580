import { countBy } from 'es-toolkit';
import { toNameKey } from '../names.ts';

/** What parts the name of a category: "Restaurants & Bars" is most likely what the household calls "Restaurants". */
const PART_BREAK = /[&/,+]|\sand\s|\sor\s/i;

/** What stands between a category and the one above it. */
const SUB_BREAK = /:|(?<=\p{L})-(?=\p{Lu}\p{Ll})/u;

/** What other apps and banks call the categories that every household begins with. */
const OTHER_NAMES: Record<string, RegExp> = {
  Paychecks: /^(pay|salary|wage|payroll|net pay|paycheque)$/,
  'Other Income': /^(income|inflow|other inflow|ready to assign|to be budgeted|available to budget)$/,
  Interest: /^interest (income|earned)$/,
  Rent: /^(housing rent|house rent|apartment)$/,
  Restaurants: /^(dining|dining out|eating out|eat out|fast food|takeout|takeaway|food out)$/,
  Groceries: /^(grocery|supermarket)$/,
  'Coffee Shops': /^(coffee|cafe)$/,
  'Gas & Electric': /^(gas electric|electric|electricity|gas bill|heating|power)$/,
  Fuel: /^(gas|gasoline|petrol|gas fuel)$/,
  Internet: /^(wifi|broadband|cable internet)$/,
  Phone: /^(cell phone|mobile|mobile phone|telephone|cellphone)$/,
  Subscriptions: /^(streaming|membership)$/,
  'Public Transit': /^(public transport|(public )?transportation|transit|bus|train)$/,
  'Taxis & Rides': /^(ride share|rideshare|uber|ride)$/,
  'Auto Maintenance': /^(car repair|car maintenance|auto repair|auto service|service part)$/,
  'Auto Payment': /^(car payment|car loan|auto loan)$/,
  Clothing: /^(clothes|apparel)$/,
  Travel: /^(vacation|holiday|trip|hotel|airline)$/,
  Medical: /^(doctor|pharmacy|health|healthcare|medicine)$/,
  Fitness: /^(gym|sport)$/,
  Charity: /^(donation|charitable giving)$/,
  Fees: /^(bank fee|service charge|bank charge)$/,
  'Cash & ATM': /^(atm|cash withdrawal)$/,
  'Loan Repayment': /^loan payment$/,
  'Child Care': /^(childcare|daycare|babysitter)$/,
  Transfer: /^transfer\b|\btransfer$/,
  'Credit Card Payment': /^(card payment)$/,
};

/** "Groceries" and "Grocery" are one word, and so are "Taxis" and "Taxi". */
const toWords = (name: string) =>
  (toNameKey(name).match(/[\p{L}\d]+/gu) ?? [])
    .map((word) => (word.length < 4 || word.endsWith('ss') ? word : word.replace(/ies$/, 'y').replace(/s$/, '')))
    .filter((word) => word !== 'and')
    .join(' ');

interface Category {
  id: string;
  name: string;
}

/** Finds those of a household's categories that a file may mean by a name. Of several, only its owner knows which. */
export function findCategories(name: string, own: readonly Category[]): Category[] {
  const find = (text: string, isSame: (own: string, words: string) => boolean) => {
    const words = toWords(text);
    return own.filter((category) => isSame(category.name, words)).slice(0, 1);
  };
  const findName = (text: string) => {
    const same = find(text, (name, words) => toWords(name) === words);
    return same.length > 0 ? same : find(text, (name, words) => !!OTHER_NAMES[name]?.test(words));
  };
  const ways = [
    findName,
    // "Parking" is most likely "Parking & Tolls", but "Services" hardly "Software & Services".
    (text: string) => find(text, (name, words) => toWords(name.split(PART_BREAK)[0] ?? '') === words),
    (text: string) => [...new Set(text.split(PART_BREAK).flatMap(findName))],
  ];
  const whole = findName(name);
  if (whole.length > 0) return whole;
  // "Food & Dining:Groceries" and "Merchandise & Supplies-Groceries" are groceries.
  for (const text of name.split(SUB_BREAK).reverse()) {
    for (const way of ways) {
      const found = way(text);
      if (found.length > 0) return found;
    }
  }
  return [];
}

/** What banks name as well, beside what people earn. */
const NO_SPENDING = new Set([
  'Paychecks',
  'Other Income',
  'Interest',
  'Fees',
  'Cash & ATM',
  'Transfer',
  'Credit Card Payment',
]);
const SPENDING = Object.keys(OTHER_NAMES).flatMap((name) => (NO_SPENDING.has(name) ? [] : { id: name, name }));
/** How many things that people spend on their own words name at least. A shop may be called "Uber". */
const MIN_THINGS = 3;

/**
 * Whether people wrote these texts to say what they paid for: most come again, and they name several such things, as
 * "Rent", "Groceries" and "Eating out".
 */
export function nameSpending(texts: readonly string[]) {
  const counts = countBy(texts, toNameKey);
  const once = Object.values(counts).filter((count) => count === 1);
  if (once.length * 2 > texts.length) return false;
  const things = new Set<string>();
  for (const text of Object.keys(counts)) {
    for (const { id } of findCategories(text, SPENDING).slice(0, 1)) things.add(id);
    if (things.size === MIN_THINGS) return true;
  }
  return false;
}
