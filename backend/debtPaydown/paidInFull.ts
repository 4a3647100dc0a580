import { sumBy } from 'es-toolkit';
import type { Account } from '../accounts/accounts.ts';
import { toDayNumber } from '../accounts/days.ts';
import { asDisplayed, loadWorth } from '../accounts/netWorth.ts';
import type { Scope } from '../frame/context.ts';
import { shiftDay } from '../frame/dates.ts';
import { hasArrived } from '../transactions/filters.ts';

/** How far back a payment counts. It is more than a month, since people pay on other days of the next one. */
const PAYMENT_DAYS = 40;

/** How old purchases can be that aren't due yet, since a bill is due some 25 days after its last purchase. */
const PURCHASE_DAYS = 28;

/** Lists what came and went on a card in the days that matter up to its latest transaction. */
async function listMoves({ db, today }: Scope, { id }: Account) {
  const own = db
    .selectFrom('transaction')
    .where('accountId', '=', id)
    .where('parentId', 'is', null)
    .where('date', '<=', today())
    .where(hasArrived);
  const { latest } = await own.select(({ fn }) => fn.max('date').as('latest')).executeTakeFirstOrThrow();
  const since = latest && shiftDay(latest, { days: -PAYMENT_DAYS });
  return {
    since,
    moves: since
      ? await own
          .select(['date', 'inBalanceFrom', 'cents'])
          .where('date', '>', shiftDay(since, { days: -PURCHASE_DAYS }))
          .execute()
      : [],
  };
}

/**
 * Finds the day of a card's latest payment in full, or null if it isn't paid in full. After such a payment, no more is owed than was
 * bought in the last four weeks, and so isn't due yet.
 */
export async function findFullPayment(scope: Scope, card: Account) {
  const { since, moves } = await listMoves(scope, card);
  const worth = await loadWorth(scope, card);

  function isInFull(day: string) {
    if (toDayNumber(day) < worth.firstDay) return false;
    const firstDay = shiftDay(day, { days: 1 - PURCHASE_DAYS });
    // Some banks count a purchase in the balance from its day on, and others once it is booked.
    const bought = moves.filter(
      ({ date, inBalanceFrom, cents }) => cents < 0 && date <= day && (inBalanceFrom ?? date) >= firstDay,
    );
    return asDisplayed(card, worth.on(toDayNumber(day))) <= -sumBy(bought, ({ cents }) => cents);
  }

  const days = moves.flatMap(({ cents, date, inBalanceFrom }) => (cents > 0 ? (inBalanceFrom ?? date) : []));
  return (
    days
      .filter((day) => since && day > since)
      .sort()
      .findLast(isInFull) ?? null
  );
}
