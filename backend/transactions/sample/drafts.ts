/*
 * Makes up single purchases from the household's habits, and the bank's line for any draft. Chance
 * comes only from the generator passed in, so the order of the calls to it decides the outcome.
 */
import { sumBy } from 'es-toolkit';
import type { SystemCategory } from '../../categories/defaults.ts';
import type { Random } from '../../frame/random.ts';
import type { DefaultTag } from '../../tags/tags.ts';
import { HABITS, type Habit, type Role } from './habits.ts';

/** A made-up transaction, before it has ids. */
export interface Draft {
  role: Role;
  merchant: string;
  category: SystemCategory;
  /**
   * Signed: negative for what leaves the account.
   */
  cents: number;
  isRecurring?: boolean;
  isHidden?: boolean;
  isSideline?: boolean;
  notes?: string;
  tag?: DefaultTag;
  /** Splits off this much under another category. */
  splitOff?: { category: SystemCategory; cents: number };
}

const NOTES: Partial<Record<SystemCategory, string[]>> = {
  restaurants: ['Date night', 'Lunch with Priya', "Dad's birthday dinner"],
  gifts: ['For Grandma', 'Housewarming for Jo and Lee'],
  home_improvement: ['Paint for the hallway', 'Tomato seedlings and soil'],
  pets: ["Biscuit's food and treats"],
  auto_maintenance: ['Oil change and tire rotation'],
};

const TOWNS = ['MAPLETON OR', 'FAIRVIEW OR', 'CEDAR FALLS OR'];

export const purchasesPerMonth = (habits: Habit[]) => sumBy(habits, ({ perMonth }) => perMonth);

function pickHabit(random: Random, habits: Habit[]) {
  // Walks along the habits until the drawn amount is used up, so a habit's chance is its share of
  // the sum. With 10, 3 and 13 a month and a draw of 0.45, left starts at 11.7, falls to 1.7 and
  // then to -1.3, which picks the second. The fallback covers rounding that leaves nothing below
  // zero.
  let left = random.next() * purchasesPerMonth(habits);
  return habits.find(({ perMonth }) => (left -= perMonth) < 0) ?? random.pick(habits);
}

/** One everyday purchase. Small amounts and favourite shops are likelier than the others. */
export function draftPurchase(random: Random, habits = HABITS): Draft {
  const { category, dollars, merchants, paidWith } = pickHabit(random, habits);
  // Squaring the draw favours the low end: between 24 and 190 dollars, 0.5 gives 65.50 and not
  // 107. The shop comes from the beginning of the list, cut at a random length, so the first shop
  // is always in the running.
  const [min, max] = dollars;
  const notes = NOTES[category];
  return {
    role: random.pick(paidWith),
    merchant: random.pick(merchants.slice(0, random.int(1, merchants.length + 1))),
    category,
    cents: -Math.round(100 * (min + (max - min) * random.next() ** 2)),
    notes: notes && random.chance(0.15) ? random.pick(notes) : undefined,
  };
}

/** The line that a bank would print for it. */
export function toStatement(random: Random, { merchant, role, isRecurring, category }: Draft) {
  // Decomposing first lets the accent go and the letter stay: "Café Solana" becomes "CAFE SOLANA",
  // and "Gus's Garage" becomes "GUSS GARAGE".
  const name = merchant
    .normalize('NFD')
    .replace(/[^\w &]/g, '')
    .toUpperCase();
  const isCard = role === 'ownerCard' || role === 'partnerCard';
  if (isRecurring || category === 'credit_card_payment') {
    return `${isCard ? '' : 'ACH '}${name} ${random.int(100_000, 999_999)}`;
  }
  return `${isCard ? '' : 'POS DEBIT '}${name} #${random.int(100, 999)} ${random.pick(TOWNS)}`;
}
