/** A month's figures in cents. Spending and income both count upwards. */
export interface Amounts {
  month: string;
  actual: number;
  /** Null, like the next two, for what has no budget of its own. */
  planned: number | null;
  /** What is planned for the month that follows, unless that is over. */
  nextPlanned: number | null;
  rollover: number | null;
  remaining: number | null;
  /** Null exactly where nothing rolls over. */
  rolloverType: string | null;
  rolloverTarget: number | null;
  /** What a fund has out of sight, beside a common budget that begins anew each month. No total counts it. */
  hidden: number;
  /** What of the actual amount no budget has paid. Below zero, it is what was paid by purchases that are gone since. */
  offBudget: number;
}

export const withoutPlan = (month: string, actual: number): Amounts => ({
  month,
  actual,
  planned: null,
  nextPlanned: null,
  rollover: null,
  remaining: null,
  rolloverType: null,
  rolloverTarget: null,
  hidden: 0,
  offBudget: actual,
});

/** The sum of several budgets, month by month. With `isOfRows`, it is that of the rows which are shown, hidden funds too. */
export function addUp(months: string[], budgets: Amounts[][], { isOfRows = false } = {}) {
  return months.map((month, index): Amounts => {
    const sum = { actual: 0, planned: 0, rollover: 0, remaining: 0, offBudget: 0 };
    for (const budget of budgets) {
      const amounts = budget[index];
      if (!amounts) continue;
      sum.actual += amounts.actual;
      sum.planned += amounts.planned ?? 0;
      const hidden = isOfRows ? 0 : amounts.hidden;
      sum.rollover += (amounts.rollover ?? 0) - hidden;
      sum.remaining += (amounts.remaining ?? 0) - hidden;
      sum.offBudget += amounts.offBudget;
    }
    return { month, ...sum, nextPlanned: null, rolloverType: null, rolloverTarget: null, hidden: 0 };
  });
}
