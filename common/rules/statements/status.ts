/** The status of a row for which no money has moved. */
const NEVER_PAID = /^(reverted|declined|failed|cancell?ed|denied|void(ed)?|rejected|expired)$/i;
/** The status of a payment that isn't booked yet. It may come to another amount, or to none. */
const PENDING =
  /^(pending|(pre-?)?authori[sz](ed|ation)|on hold|hold|processing|reserv(ed|iert|erat|ado)|(umsatz )?vorgemerkt|en attente|pend[ie]+nte|in behandeling)$/i;

export const isPending = (text = '') => PENDING.test(text.trim());

/** Whether a row with this status is no transaction, or not yet. */
export const isUnbooked = (text = '') => isPending(text) || NEVER_PAID.test(text.trim());

/** How long a payment may stay pending, since banks book it within days. */
const BOOKED_WITHIN_MS = 10 * 86_400_000;

/** Whether a file has a balance beside all that is booked, and none beside what isn't yet: the rows of its last days. */
export function areNewestPending(
  rows: readonly { day: string; isBalanced: boolean }[],
  toTime: (day: string) => number,
) {
  const timeOf = (row?: { day: string }) => toTime(row?.day ?? '');
  const newestFirst = timeOf(rows[0]) > timeOf(rows.at(-1)) ? rows : rows.toReversed();
  const count = newestFirst.findIndex(({ isBalanced }) => isBalanced);
  if (count < 1 || newestFirst.slice(count).some(({ isBalanced }) => !isBalanced)) return false;
  return timeOf(newestFirst[0]) - timeOf(newestFirst[count - 1]) <= BOOKED_WITHIN_MS;
}

/** Words around "balance" that say of when it is, as in "opening balance". */
const TIME =
  'opening|closing|beginning|starting|ending|previous|new|final|initial|current|statement|brought|carried|forward|down|as|of|at|on';
const FOREIGN_TIME =
  'anterior|atual|actual|final|inicial|do dia|precedente?|pr[ée]c[ée]dent|initial|au|al|em|iniziale|finale';
/** "Balance forward 1 Sep", "Saldo anterior", "S A L D O" */
const BALANCE = new RegExp(
  String.raw`^((${TIME}) )*balance( (${TIME}|b\/f|c\/f))*[\s\d/.:,-]*$|^(s ?a ?l ?d ?o|solde|kontostand|(anfangs|end|schluss)saldo)( (${FOREIGN_TIME}))*[\s\d/.:,-]*$`,
  'i',
);
const OPENING =
  /\b(opening|beginning|starting|previous|brought forward|b\/f|anterior|ini[ct]ial|pr[ée]c[ée]dent|anfangssaldo)\b/i;

/** Whether a row only tells what was in the account, and whether that was before its day. */
export const tellsBalance = (text: string) => BALANCE.test(text.trim());
export const tellsOpening = (text: string) => OPENING.test(text);
