import { difference, sortBy } from 'es-toolkit';
import { toDayNumber } from '../accounts/days.ts';
import { listOccurrences, moveBack, type Frequency } from './occurrences.ts';
import { findRhythm, MIN_HIT_SHARE, REQUIREMENTS, type Payment } from './rhythm.ts';

/** A contract's price may rise, but not by more than that at once. */
const MAX_RISE = 1.25;

/** With one company. */
const MAX_CONTRACTS = 6;

const MIN_CONTRACT_PERIOD = 28;

/** What is paid more often may be a habit. */
const CONTRACT_REQUIREMENTS = REQUIREMENTS.filter(([, , , periodDays]) => periodDays >= MIN_CONTRACT_PERIOD);

type DatedPayment = Payment & { day: number };

/** Whether most payments come to just what the one before did, the last of them too. */
export function isFixed(payments: Payment[]) {
  const isAsBefore = payments.map(({ cents }, index) => cents === payments[index - 1]?.cents);
  return isAsBefore.at(-1) && isAsBefore.filter(Boolean).length >= (payments.length - 1) / 2;
}

/** What the latest payment continues, if it comes so often: of each time before, the payment that is most like the next. */
function followBack(payments: DatedPayment[], frequency: Frequency, strayDays: number) {
  const latest = payments.at(-1)!;
  const schedule = { frequency, baseDate: latest.date };
  const dues = listOccurrences({ ...schedule, ...moveBack(schedule) }, payments[0]!.date, latest.date);
  const series = [latest];
  for (const due of dues.slice(0, -1).map(toDayNumber).reverse()) {
    const next = series[0]!;
    const near = payments.filter(
      ({ day, cents }) =>
        Math.abs(day - due) <= 2 * strayDays && Math.max(cents / next.cents, next.cents / cents) <= MAX_RISE,
    );
    const [best] = sortBy(near, [({ cents }) => Math.abs(cents - next.cents), ({ day }) => Math.abs(day - due)]);
    if (best) series.unshift(best);
  }
  return series;
}

/** The payments of the contract that the latest one belongs to, if it does to any. */
function findContract(payments: DatedPayment[]) {
  for (const [frequency, , strayDays] of CONTRACT_REQUIREMENTS) {
    const series = followBack(payments, frequency, strayDays);
    if (isFixed(series) && findRhythm(series, series.at(-1)!.date)) return series;
  }
  return undefined;
}

/**
 * The contracts that explain all that a company was paid, but for some exceptions, which purchases never do. One that has
 * ended explains its time.
 */
function findContracts(payments: Payment[], today: string) {
  let rest = payments.map((payment) => ({ ...payment, day: toDayNumber(payment.date) }));
  const periods = (rest.at(-1)!.day - rest[0]!.day) / MIN_CONTRACT_PERIOD + 1;
  if (rest.length > MAX_CONTRACTS * periods) return [];
  const contracts: Payment[][] = [];
  let exceptions = 0;
  while (rest.length > 0) {
    const contract = findContract(rest);
    if (contract) contracts.push(contract);
    else exceptions++;
    if (contracts.length > MAX_CONTRACTS || exceptions > payments.length * (1 - MIN_HIT_SHARE)) return [];
    rest = difference(rest, contract ?? rest.slice(-1));
  }
  return contracts.flatMap((contract) => findRhythm(contract, today) ?? []);
}

/** All that a merchant's payments of one sign follow, as where it has several contracts with the household. */
export function findRhythms(payments: Payment[], today: string) {
  const whole = findRhythm(payments, today);
  // The amounts of a salary may take turns.
  if (whole && (whole.cents > 0 || isFixed(payments))) return [whole];
  const contracts = findContracts(payments, today);
  return whole && contracts.length < 2 ? [whole] : contracts;
}
