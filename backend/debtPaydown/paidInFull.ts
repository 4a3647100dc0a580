import { sumBy, uniqBy } from 'es-toolkit';
import type { Account } from '../accounts/accounts.ts';
import { toDayNumber } from '../accounts/days.ts';
import { asDisplayed, loadWorth } from '../accounts/netWorth.ts';
import type { Scope } from '../frame/context.ts';
import { shiftDay } from '../frame/dates.ts';
import { hasArrived } from '../transactions/filters.ts';

/** How long a card can go without a payment in full. It is more than a month, since people pay on other days of the next one. */
const PAYMENT_DAYS = 40;

/** How old purchases can be that aren't due yet, since a bill is due some 25 days after its last purchase. */
const PURCHASE_DAYS = 28;

const INTEREST = /\b(interest|finance charge)/i;

/** Selects all that came and went on a card until today. */
const selectMoves = ({ db, today }: Scope, { id }: Account) =>
  db
    .selectFrom('transaction')
    .where('accountId', '=', id)
    .where('parentId', 'is', null)
    .where('date', '<=', today())
    .where(hasArrived);

/**
 * Finds the day of a card's latest payment in full, or null if it isn't paid in full. After such a payment, no more is owed than was
 * bought in the last four weeks, and so isn't due yet. A card that is seldom used was last paid long ago, and owed nothing since.
 */
export async function findFullPayment(scope: Scope, card: Account) {
  const moved = selectMoves(scope, card);
  const { latest } = await moved.select(({ fn }) => fn.max('date').as('latest')).executeTakeFirstOrThrow();
  if (!latest) return null;
  // Files may end long ago, and say how the card was paid until then.
  const since = shiftDay(latest, { days: -PAYMENT_DAYS });
  const moves = await moved
    .innerJoin('merchant', 'merchant.id', 'merchantId')
    // Lists that people keep themselves only have a name.
    .select(({ fn }) => ['date', 'inBalanceFrom', 'cents', fn.coalesce('statement', 'merchant.name').as('text')])
    .where('date', '>', shiftDay(since, { days: -PURCHASE_DAYS }))
    .execute();
  const charges = moves.filter(({ cents, text }) => cents < 0 && INTEREST.test(text));
  // Interest on one day is no sign, since people pay late once.
  if (uniqBy(charges, ({ date }) => date).length > 1) return null;
  const worth = await loadWorth(scope, card);

  /** What was owed at the end of a day. What nobody knows may be any amount. */
  function owedOn(day: string) {
    const number = toDayNumber(day);
    return number < worth.firstDay ? Infinity : asDisplayed(card, worth.on(number));
  }

  function isInFull(day: string) {
    const firstDay = shiftDay(day, { days: 1 - PURCHASE_DAYS });
    // Some banks count a purchase in the balance from its day on, and others once it is booked.
    const bought = moves.filter(
      ({ date, inBalanceFrom, cents }) => cents < 0 && date <= day && (inBalanceFrom ?? date) >= firstDay,
    );
    return owedOn(day) <= -sumBy(bought, ({ cents }) => cents);
  }

  const paidOn = moves
    .flatMap(({ cents, date, inBalanceFrom }) => (cents > 0 ? (inBalanceFrom ?? date) : []))
    .filter((day) => day > since)
    .sort();
  if (paidOn.length > 0) return paidOn.findLast(isInFull) ?? null;
  const { last } = await moved
    .select(({ fn }) => fn.max('date').as('last'))
    .where('cents', '>', 0)
    .executeTakeFirstOrThrow();
  return owedOn(since) <= 0 ? last : null;
}
