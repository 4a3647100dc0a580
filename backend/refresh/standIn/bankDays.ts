import { sumBy } from 'es-toolkit';
import { daysBetween, fromDayNumber, toDayNumber } from '../../accounts/days.ts';
import { shiftDay } from '../../frame/dates.ts';
import { startOfMonth } from '../../frame/months.ts';
import { createRandom, type Random } from '../../frame/random.ts';
import type { Product } from '../../institutions/institutions.ts';
import { draftPurchase, toStatement, type Draft } from '../../transactions/sample/drafts.ts';
import { HABITS, type Role } from '../../transactions/sample/habits.ts';
import { draftNextDay } from '../../transactions/sample/life.ts';
import type { BankEntry } from '../../transactions/sync.ts';
import { PRODUCTS } from './products.ts';

/** Whose days an account tells of. */
export interface Life {
  householdId: string;
  institutionId: string;
  /** The kind of account, with a plain life; null for one of which there is nothing to tell. */
  product: Product | null;
  /** The part that it plays in the sample household's life, which it tells instead. */
  role: Role | null;
}

const DAYS_PER_MONTH = 30.4;
const CARD_PAYMENT_DAY = 20;

const CARD_HABITS = HABITS.filter(({ paidWith }) => paidWith.includes('ownerCard'));

export const listDays = (first: string, last: string) =>
  daysBetween(toDayNumber(first), toDayNumber(last)).map(fromDayNumber);

export function drawCents(random: Random, dollars: number | readonly [number, number]) {
  if (typeof dollars === 'number') return Math.round(dollars * 100);
  return random.int(Math.round(dollars[0] * 100), Math.round(dollars[1] * 100));
}

function draftPlainDay(random: Random, product: Product, date: string): Draft[] {
  const { regulars = [], purchases = 0, type } = PRODUCTS[product];
  const role = type === 'credit' ? 'ownerCard' : 'checking';
  const due = regulars.filter(([dayOfMonth]) => dayOfMonth === Number(date.slice(8)));
  const perDay = purchases / DAYS_PER_MONTH;
  const count = Math.floor(perDay) + (random.chance(perDay % 1) ? 1 : 0);
  return [
    ...due.map(([, merchant, category, dollars]) => {
      return { role, merchant, category, cents: drawCents(random, dollars), isRecurring: true } as const;
    }),
    ...Array.from({ length: count }, () => ({ ...draftPurchase(random, CARD_HABITS), role }) as const),
  ];
}

/** What an account's bank books on a day, but for payments of cards: the same, however often and whenever it is asked. */
export function draftDay({ householdId, institutionId, product, role }: Life, date: string): BankEntry[] {
  const random = createRandom([householdId, ...(role ? [] : [institutionId, product]), date].join(' '));
  const drafts = role
    ? draftNextDay(random, date).filter((draft) => draft.role === role)
    : product
      ? draftPlainDay(random, product, date)
      : [];
  return drafts.map((draft) => {
    const { merchant, category, cents } = draft;
    return { date, merchant, category, cents, statement: toStatement(random, draft) };
  });
}

export const isCard = ({ role, product }: Life) =>
  role ? role === 'ownerCard' || role === 'partnerCard' : product === 'creditCard';

export const isCardPaymentDay = (date: string) => Number(date.slice(8)) === CARD_PAYMENT_DAY;

/** What a card owed at the end of one month is paid in the next, so that it never holds money. */
export const lastDayOfStatement = (date: string) => shiftDay(startOfMonth(date), { days: -1 });

/** The payment of a card as one of both sides books it. */
export function draftCardPayment(card: Life, date: string, owedCents: number, side: 'card' | 'payer'): BankEntry[] {
  if (owedCents <= 0) return [];
  const random = createRandom(`${card.householdId} ${card.institutionId} payment ${date}`);
  const payment = { merchant: 'Card Payment', category: 'credit_card_payment' } as const;
  const draft = { ...payment, cents: side === 'card' ? owedCents : -owedCents };
  const role = side === 'card' ? 'ownerCard' : 'checking';
  return [{ date, ...draft, statement: toStatement(random, { ...draft, role }) }];
}

/** What a card owes at the end of a day by its own days alone: what was bought in that month, and before until it is paid. */
export function owedByItsDays(card: Life, day: string) {
  const month = startOfMonth(day);
  const isPaid = Number(day.slice(8)) >= CARD_PAYMENT_DAY;
  const unpaid = listDays(isPaid ? month : shiftDay(month, { months: -1 }), day);
  return -sumBy(
    unpaid.flatMap((date) => draftDay(card, date)),
    ({ cents }) => cents,
  );
}
