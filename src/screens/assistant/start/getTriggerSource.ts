/*
 * Translates the place from which the assistant was opened into the trigger source sent along with
 * a message. A place that isn't in the table, or no place at all, counts as the assistant itself.
 */
import { AppScreenSource } from '@common/constants/analytics';
import { TriggerSource } from '@common/generated/graphql';

/**
 * Keyed by plain strings, since the source arrives as one. Several places may share a trigger: the
 * accounts widget, both accounts screens and the net worth tooltip all give INSIGHTS_NET_WORTH.
 */
const TRIGGERS: Partial<Record<string, TriggerSource>> = {
  [AppScreenSource.DashboardWidgetSpending]: TriggerSource.INSIGHTS_SPENDING,
  [AppScreenSource.DashboardWidgetTransactions]: TriggerSource.INSIGHTS_TRANSACTIONS,
  [AppScreenSource.DashboardWidgetAccounts]: TriggerSource.INSIGHTS_NET_WORTH,
  [AppScreenSource.DashboardWidgetRecurring]: TriggerSource.INSIGHTS_RECURRING,
  [AppScreenSource.DashboardWidgetBudget]: TriggerSource.INSIGHTS_BUDGET,
  [AppScreenSource.DashboardWidgetGoals]: TriggerSource.INSIGHTS_GOALS,
  [AppScreenSource.AccountsScreen]: TriggerSource.INSIGHTS_NET_WORTH,
  [AppScreenSource.AccountsPage]: TriggerSource.INSIGHTS_NET_WORTH,
  [AppScreenSource.NetWorthChartTooltip]: TriggerSource.INSIGHTS_NET_WORTH,
  [AppScreenSource.TransactionsScreen]: TriggerSource.INSIGHTS_TRANSACTIONS,
  [AppScreenSource.TransactionsPage]: TriggerSource.INSIGHTS_TRANSACTIONS,
};

/** What made a message be sent, by where the assistant was opened from. */
export const getTriggerSource = (source?: string) => TRIGGERS[source ?? ''] ?? TriggerSource.ASSISTANT;
