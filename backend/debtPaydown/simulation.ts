import type { DebtPaydownMethod } from '../generated/resolvers.ts';

export const FORECAST_LIMIT_YEARS = 30;

export interface Debt {
  /** Positive for what is owed. */
  cents: number;
  /** A year's interest in percent. */
  rate: number;
  /** What is paid each month. */
  paymentCents: number;
  /** Whether the first month's payment has gone out, and isn't part of what is owed any more. */
  isPaid?: boolean;
}

/** What is paid beyond the debts' own payments, and toward which debt it goes first. */
export interface Strategy {
  method: DebtPaydownMethod;
  monthlyCents: number;
  /** In the first month only. */
  oneTimeCents: number;
}

/** One debt, month by month, up to the month that pays it off or to the limit. */
export interface Course<Given extends Debt = Debt> {
  debt: Given;
  payments: number[];
  /** What is owed after each payment. */
  balances: number[];
  interestCents: number;
}

export const PLANNED: Strategy = { method: 'planned', monthlyCents: 0, oneTimeCents: 0 };

const owedIn = ({ balances, debt }: Course) => balances.at(-1) ?? debt.cents;

export const isPaidOff = (course: Course) => owedIn(course) === 0;

/** The debts in the order in which spare money goes to them. */
function rank(courses: Course[], method: DebtPaydownMethod) {
  const byRate = (one: Course, other: Course) => other.debt.rate - one.debt.rate;
  const byBalance = (one: Course, other: Course) => owedIn(one) - owedIn(other);
  const [first, second] = method === 'avalanche' ? [byRate, byBalance] : [byBalance, byRate];
  return courses.toSorted((one, other) => first(one, other) || second(one, other));
}

function pay(course: Course, cents: number) {
  const month = course.balances.length - 1;
  const paid = Math.min(cents, owedIn(course));
  course.balances[month] = owedIn(course) - paid;
  course.payments[month] = (course.payments[month] ?? 0) + paid;
  return paid;
}

/**
 * What rounding can have added up to by now: up to a cent each month, with its interest. Lenders put that into the last
 * payment, so that thirty years don't take one more month. More than a payment is no rounding.
 */
function getRoundingCents({ debt, balances }: Course) {
  const monthlyRate = debt.rate / 1200;
  const cents = monthlyRate === 0 ? balances.length : ((1 + monthlyRate) ** balances.length - 1) / monthlyRate;
  return Math.min(debt.paymentCents, cents);
}

/** Adds a month's interest, then pays, until nothing is owed or the limit is reached. The first month may be paid. */
export function simulate<Given extends Debt>(debts: readonly Given[], strategy: Strategy): Course<Given>[] {
  const { method, monthlyCents, oneTimeCents } = strategy;
  const courses = debts.map((debt): Course<Given> => ({ debt, payments: [], balances: [], interestCents: 0 }));
  const owed = courses.filter((course) => !isPaidOff(course));
  // Debts that are paid off leave their payments to the others.
  const monthlyBudget = owed.reduce((sum, { debt }) => sum + debt.paymentCents, monthlyCents);

  for (let month = 0; month < 12 * FORECAST_LIMIT_YEARS; month += 1) {
    const open = owed.filter((course) => !isPaidOff(course));
    if (open.length === 0) break;
    let spare = monthlyBudget + (month === 0 ? oneTimeCents : 0);
    for (const course of open) {
      if (month === 0 && course.debt.isPaid) {
        course.payments.push(0);
        course.balances.push(owedIn(course));
        spare -= course.debt.paymentCents;
        continue;
      }
      const interest = Math.round((owedIn(course) * course.debt.rate) / 1200);
      course.interestCents += interest;
      course.balances.push(owedIn(course) + interest);
      spare -= pay(course, course.debt.paymentCents);
    }
    for (const course of method === 'planned' ? [] : rank(open, method)) {
      if (spare === 0) break;
      spare -= pay(course, spare);
    }
    for (const course of open) {
      if (owedIn(course) <= getRoundingCents(course)) pay(course, owedIn(course));
    }
  }
  return courses;
}
