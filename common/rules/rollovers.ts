interface RolloverPeriod {
  startMonth: string;
  endMonth?: string | null;
}

/** Whether money rolls over within a period on this day. The end month itself lies outside. */
export const isWithinRollover = ({ startMonth, endMonth }: RolloverPeriod, day: string) =>
  startMonth <= day && (!endMonth || day < endMonth);

/** How often a budget falls due as long as nobody has said so. */
export const getDefaultRolloverFrequency = (budgetVariability?: string | null) =>
  budgetVariability === 'non_monthly' ? 'variable' : 'monthly';
