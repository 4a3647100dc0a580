/*
 * Builds the English questions that widgets ask for insights. Some come as plain text; the budget
 * and recurring ones pair the text with a `widgetState` that keeps the dates as they were given,
 * while the text spells them out.
 */
import { DateTime, type DurationLike } from 'luxon';
import { isoDateToMonthAndYear, isoDateToMonthDayAndYear } from '../dates';

/** The words for a chart's range: "over the last 31 days". */
export function getInsightsTimePeriodText({ display, duration }: { display: string; duration: DurationLike }) {
  // Named ranges come first, since their durations would read badly: 100 years would become tens
  // of thousands of days.
  if (display === 'YTD') return 'for the year to date';
  if (display === 'ALL') return 'for all time';
  const now = DateTime.now();
  // Counted back from today because months differ in length: one month gives 28 to 31 days. Both
  // ends share one `now`, so no time passes between them.
  return `over the last ${Math.round(now.diff(now.minus(duration), 'days').days)} days`;
}

export const getNetWorthInsightsPrompt = (period: string) => `Provide insights from my net worth ${period}`;

/** `comparison` is such as "this month compared to last month". */
export const getSpendingInsightsPrompt = (comparison: string) => `Provide insights about my spending ${comparison}`;

export const getBudgetWidgetInsightsProps = (month: string, view: string) => ({
  content: `Provide insights about my ${view} budget for ${isoDateToMonthAndYear(month)}`,
  widgetState: { month, view },
});

export function getTransactionsInsightPrompt(card: {
  isReviewModeActive: boolean;
  filter: string;
  selectedHouseholdMemberName?: string | null;
}) {
  const prompt = 'Provide insights about transactions from the last two weeks';
  if (!card.isReviewModeActive) return prompt;
  // Any filter but `needs_review` relies on the member's name. If that is missing or empty, the
  // prompt ends after "review".
  const reviewer = card.filter === 'needs_review' ? 'anyone' : card.selectedHouseholdMemberName;
  return `${prompt} that need review${reviewer ? ` by ${reviewer}` : ''}`;
}

export const getRecurringWidgetInsightsProps = (startDate: string, endDate: string) => ({
  content: `Provide insights about my recurring transactions from ${isoDateToMonthDayAndYear(startDate)} to ${isoDateToMonthDayAndYear(endDate)}`,
  widgetState: { start_date: startDate, end_date: endDate },
});

export const getGoalsDashboardWidgetInsightsContent = () => 'Provide insights about my savings goals';
