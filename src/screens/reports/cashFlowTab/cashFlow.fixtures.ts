/*
 * Builds months of sample cash flow in the shape the charts read, with spending positive and the
 * savings and their rate derived from income and expense.
 */
import type { CashFlowTimeframeRow } from '../cashFlowTimeframes';

const makeMonth = (startDate: string, income: number, expense: number): CashFlowTimeframeRow => ({
  startDate,
  income: { amount: income },
  expense: { amount: expense },
  savings: { amount: income - expense },
  savingsRate: { amount: (income - expense) / income },
});

export const SIX_MONTHS = [
  makeMonth('2026-01-01', 5200, 4100),
  makeMonth('2026-02-01', 4800, 5200),
  makeMonth('2026-03-01', 6000, 3500),
  makeMonth('2026-04-01', 5100, 5600),
  makeMonth('2026-05-01', 7000, 4200),
  makeMonth('2026-06-01', 5500, 4800),
];

/**
 * Every month loses 1600: an income of 5200 becomes 3200 against expenses of 4800.
 */
export const LOSING_MONTHS = SIX_MONTHS.map(({ startDate, income }) =>
  makeMonth(startDate, income.amount - 2000, income.amount - 400),
);

export const EIGHTEEN_MONTHS = Array.from({ length: 18 }, (_, index) => {
  // Index 12 starts over at 01 and moves on to 2026, so the months run from 2025-01 to 2026-06.
  const month = String((index % 12) + 1).padStart(2, '0');
  return makeMonth(`${index < 12 ? 2025 : 2026}-${month}-01`, 4500 + (index % 5) * 600, 4000 + (index % 4) * 700);
});
