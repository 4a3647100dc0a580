/*
 * Builds sample projections for stories and tests from a few numbers. All dates count from one
 * fixed day, so the results don't depend on when they are made.
 */
import { DateTime } from 'luxon';
import { toISODate } from '@common/lib/dates';
import type { DebtAccountProjection, DebtPaydownChart } from './documents';

const BASE_DATE = DateTime.fromISO('2026-01-15');

/** The principal month by month, up to the last month that still owes something. */
function generateDebtPaydownChartData(months: number, principal: number, payment: number): DebtPaydownChart {
  // Interest plays no part: 200 paid off at 100 a month gives 200 and 100, and the month at 0 is
  // dropped. The first month stays even at 0.
  return Array.from({ length: months + 1 }, (_, month) => {
    const left = Math.max(0, principal - payment * month);
    return { date: toISODate(BASE_DATE.plus({ months: month })), principal: left, total: left };
  }).filter((datum, month) => month === 0 || datum.principal > 0);
}

interface SampleDebt {
  id: string;
  displayName: string;
  principal: number;
  /** A year's interest as a fraction. */
  rate: number;
  payment: number;
  months: number;
}

export function makeDebtAccountProjection(debt: SampleDebt): DebtAccountProjection {
  const { id, displayName, principal, rate, payment, months } = debt;
  // Simple interest on the full principal: 15,000 at 0.06 over 48 months is 15,000 * 0.06 * 4 =
  // 3,600.
  const projectedInterest = Math.round(principal * rate * (months / 12));
  return {
    account: {
      id,
      displayName,
      icon: 'credit-card',
      logoUrl: null,
      type: { name: 'credit', display: 'Credit Card' },
      subtype: { name: 'credit_card', display: 'Credit Card' },
    },
    principal,
    projectedInterest,
    projectedTotal: principal + projectedInterest,
    debtFreeDate: toISODate(BASE_DATE.plus({ months })),
    isPaidInFull: false,
    debtPaydownChart: generateDebtPaydownChartData(months, principal, payment),
  };
}
