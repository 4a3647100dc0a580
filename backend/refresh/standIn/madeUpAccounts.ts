import { sum } from 'es-toolkit';
import { toDayNumber } from '../../accounts/days.ts';
import { shiftDay } from '../../frame/dates.ts';
import { createRandom, type Random } from '../../frame/random.ts';
import type { Institution, Product } from '../../institutions/institutions.ts';
import { priceCentsOn } from '../../investments/prices.ts';
import { CASH, securityOfTicker } from '../../investments/securities.ts';
import type { BankEntry } from '../../transactions/sync.ts';
import {
  draftCardPayment,
  draftDay,
  drawCents,
  isCardPaymentDay,
  lastDayOfStatement,
  listDays,
  owedByItsDays,
} from './bankDays.ts';
import { PRODUCTS, type ProductTraits } from './products.ts';

export interface MadeUpAccount {
  product: Product;
  traits: ProductTraits;
  name: string;
  mask: string;
  /** The oldest first. */
  entries: BankEntry[];
  /** The closing balance of each day since `firstDay`, which the entries explain to the cent. */
  firstDay: number;
  dailyCents: number[];
  holdings: { securityId: string; type: string; quantity: number; costBasisCents: number }[];
}

const HISTORY = { months: -3 };
/** How low a balance may sink, as a fraction of what it was meant to be today. */
const LOWEST_SHARE = 0.15;

/** The balance of each day, when the entries move it from an opening balance. */
function runBalance(entries: BankEntry[], days: string[], openingCents: number) {
  const byDay = Map.groupBy(entries, ({ date }) => date);
  let balance = openingCents;
  return days.map((date) => (balance += sum((byDay.get(date) ?? []).map(({ cents }) => cents))));
}

function openingCentsOf(random: Random, { dollars, type }: ProductTraits, entries: BankEntry[], days: string[]) {
  if (!dollars) return 0;
  const moves = runBalance(entries, days, 0);
  const wanted = drawCents(random, dollars);
  const opening = wanted - (moves.at(-1) ?? 0);
  return type === 'loan' ? opening : Math.max(opening, Math.round(wanted * LOWEST_SHARE) - Math.min(0, ...moves));
}

/** The value of the securities, and cash that has changed with each entry up to what there is today. */
function valuePositions(random: Random, { positions = {} }: ProductTraits, entries: BankEntry[], days: string[]) {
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
export function makeUpAccounts({ id: institutionId, name, products }: Institution, householdId: string, today: string) {
  const days = listDays(shiftDay(today, HISTORY), today);
  const firstDay = days[0] ?? today;
  const lifeOf = (product: Product) => ({ householdId, institutionId, product, role: null });
  const card = products.includes('creditCard') ? lifeOf('creditCard') : undefined;

  return products.map((product): MadeUpAccount => {
    const traits = PRODUCTS[product];
    const random = createRandom(`${householdId} ${institutionId} ${product}`);
    const mask = String(random.int(1000, 9999));
    const side = ({ creditCard: 'card', checking: 'payer' } as const)[product as string];
    const payCard = (date: string) =>
      card && side && isCardPaymentDay(date)
        ? draftCardPayment(card, date, owedByItsDays(card, lastDayOfStatement(date)), side)
        : [];
    const entries = days.flatMap((date) =>
      [...draftDay(lifeOf(product), date), ...payCard(date)].map((entry) => {
        return { ...entry, isPending: traits.type === 'credit' && date === today };
      }),
    );
    const openingCents =
      side === 'card'
        ? -owedByItsDays(lifeOf(product), shiftDay(firstDay, { days: -1 }))
        : openingCentsOf(random, traits, entries, days);
    const { dailyCents, holdings } = traits.positions
      ? valuePositions(random, traits, entries, days)
      : { dailyCents: runBalance(entries, days, openingCents), holdings: [] };
    const accountName = `${name.split(' ')[0]} ${traits.label}`;
    return { product, traits, name: accountName, mask, entries, firstDay: toDayNumber(firstDay), dailyCents, holdings };
  });
}
