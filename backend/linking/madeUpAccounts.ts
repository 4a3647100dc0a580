import { sum } from 'es-toolkit';
import { daysBetween, fromDayNumber, toDayNumber } from '../accounts/days.ts';
import type { SystemCategory } from '../categories/defaults.ts';
import { shiftDay } from '../frame/dates.ts';
import { createRandom, type Random } from '../frame/random.ts';
import type { Institution, Product } from '../institutions/institutions.ts';
import { priceCentsOn } from '../investments/prices.ts';
import { CASH, securityOfTicker } from '../investments/securities.ts';
import { draftPurchase, toStatement } from '../transactions/sample/drafts.ts';
import { HABITS } from '../transactions/sample/habits.ts';
import { PRODUCTS, type ProductTraits } from './products.ts';

interface Entry {
  date: string;
  merchant: string;
  category: SystemCategory;
  cents: number;
  statement: string;
}

export interface MadeUpAccount {
  product: Product;
  traits: ProductTraits;
  name: string;
  mask: string;
  /** The oldest first. */
  entries: Entry[];
  /** The closing balance of each day since `firstDay`, which the entries explain to the cent. */
  firstDay: number;
  dailyCents: number[];
  holdings: { securityId: string; type: string; quantity: number; costBasisCents: number }[];
}

const HISTORY = { months: -3 };
const DAYS_PER_MONTH = 30.4;
const CARD_PAYMENT_DAY = 20;
/** How low a balance may sink, as a fraction of what it was meant to be today. */
const LOWEST_SHARE = 0.15;

const CARD_HABITS = HABITS.filter(({ paidWith }) => paidWith.includes('ownerCard'));

function drawCents(random: Random, dollars: number | readonly [number, number]) {
  if (typeof dollars === 'number') return Math.round(dollars * 100);
  return random.int(Math.round(dollars[0] * 100), Math.round(dollars[1] * 100));
}

function drawEntries(random: Random, { regulars = [], purchases = 0, type }: ProductTraits, days: string[]): Entry[] {
  const role = type === 'credit' ? 'ownerCard' : 'checking';
  const perDay = purchases / DAYS_PER_MONTH;
  return days.flatMap((date) => {
    const due = regulars
      .filter(([dayOfMonth]) => dayOfMonth === Number(date.slice(8)))
      .map(([, merchant, category, dollars]) => ({ merchant, category, cents: drawCents(random, dollars) }));
    const isRecurring = true;
    const bills = due.map((bill) => ({ ...bill, statement: toStatement(random, { ...bill, role, isRecurring }) }));
    const count = Math.floor(perDay) + (random.chance(perDay % 1) ? 1 : 0);
    const bought = Array.from({ length: count }, () => {
      const draft = { ...draftPurchase(random, CARD_HABITS), role } as const;
      const { merchant, category, cents } = draft;
      return { merchant, category, cents, statement: toStatement(random, draft) };
    });
    return [...bills, ...bought].map((entry) => ({ date, ...entry }));
  });
}

/** What was owed when a month began is paid in it, so that a card never holds money. */
function drawCardPayments(random: Random, purchases: Entry[], days: string[], openingCents: number): Entry[] {
  const spentOn = Map.groupBy(purchases, ({ date }) => date);
  const payments: Entry[] = [];
  let [balance, due] = [openingCents, openingCents];
  for (const date of days) {
    if (date.endsWith('-01')) due = balance;
    balance += sum((spentOn.get(date) ?? []).map(({ cents }) => cents));
    if (Number(date.slice(8)) !== CARD_PAYMENT_DAY || due === 0) continue;
    const payment = { merchant: 'Card Payment', category: 'credit_card_payment', cents: -due } as const;
    payments.push({ date, ...payment, statement: toStatement(random, { ...payment, role: 'ownerCard' }) });
    balance -= due;
    due = 0;
  }
  return payments;
}

/** The balance of each day, when the entries move it from an opening balance. */
function runBalance(entries: Entry[], days: string[], openingCents: number) {
  const byDay = Map.groupBy(entries, ({ date }) => date);
  let balance = openingCents;
  return days.map((date) => (balance += sum((byDay.get(date) ?? []).map(({ cents }) => cents))));
}

function openingCentsOf(random: Random, { dollars, type }: ProductTraits, entries: Entry[], days: string[]) {
  if (!dollars) return 0;
  const moves = runBalance(entries, days, 0);
  const wanted = drawCents(random, dollars);
  const opening = wanted - (moves.at(-1) ?? 0);
  return type === 'loan' ? opening : Math.max(opening, Math.round(wanted * LOWEST_SHARE) - Math.min(0, ...moves));
}

/** The value of the securities, and cash that has changed with each entry up to what there is today. */
function valuePositions(random: Random, { positions = {} }: ProductTraits, entries: Entry[], days: string[]) {
  const size = random.int(55, 160) / 100;
  const held = Object.entries(positions).map(([ticker, quantity]) => ({
    ...securityOfTicker(ticker),
    quantity: Math.round(quantity * size * 1000) / 1000,
  }));
  const cash = runBalance(entries, days, Math.round((positions[CASH.ticker] ?? 0) * 100));
  const cashCents = cash.at(-1) ?? 0;
  const firstDay = toDayNumber(days[0] ?? '');
  const securities = held.filter(({ id }) => id !== CASH.id);
  return {
    dailyCents: cash.map((cents, index) =>
      securities.reduce(
        (total, security) => total + Math.round(security.quantity * priceCentsOn(security, firstDay + index)),
        cents,
      ),
    ),
    holdings: [
      ...securities.map(({ id, type, quantity, ...security }) => ({
        securityId: id,
        type,
        quantity,
        costBasisCents: Math.round(quantity * priceCentsOn({ ...security, id, type }, firstDay - 400)),
      })),
      { securityId: CASH.id, type: CASH.type, quantity: cashCents / 100, costBasisCents: cashCents },
    ],
  };
}

/**
 * The accounts that a household has at an institution, with the last three months of each. They are the same however
 * often they are made up on one day, so that a person gets what the page showed.
 */
export function makeUpAccounts({ id, name, products }: Institution, householdId: string, today: string) {
  const firstDay = toDayNumber(shiftDay(today, HISTORY));
  const days = daysBetween(firstDay, toDayNumber(today)).map(fromDayNumber);
  let cardPayments: Entry[] = [];

  // The card comes first, since the checking account pays it.
  const inOrder = products.toSorted((one, other) => Number(other === 'creditCard') - Number(one === 'creditCard'));
  const accounts = inOrder.map((product): MadeUpAccount => {
    const traits = PRODUCTS[product];
    const random = createRandom(`${householdId} ${id} ${product}`);
    const mask = String(random.int(1000, 9999));
    const entries = drawEntries(random, traits, days);
    let openingCents = 0;
    if (product === 'creditCard') {
      openingCents = -random.int(420_00, 980_00);
      cardPayments = drawCardPayments(random, entries, days, openingCents);
      entries.push(...cardPayments);
    }
    if (product === 'checking') {
      entries.push(
        ...cardPayments.map((payment) => ({
          ...payment,
          cents: -payment.cents,
          statement: `ACH ${payment.statement}`,
        })),
      );
    }
    entries.sort((one, other) => (one.date < other.date ? -1 : Number(one.date > other.date)));
    openingCents ||= openingCentsOf(random, traits, entries, days);
    const { dailyCents, holdings } = traits.positions
      ? valuePositions(random, traits, entries, days)
      : { dailyCents: runBalance(entries, days, openingCents), holdings: [] };
    const accountName = `${name.split(' ')[0]} ${traits.label}`;
    return { product, traits, name: accountName, mask, entries, firstDay, dailyCents, holdings };
  });
  return accounts.toSorted((one, other) => products.indexOf(one.product) - products.indexOf(other.product));
}
