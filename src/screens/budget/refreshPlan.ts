import type { ApolloClient } from '@apollo/client';
import { noop } from 'es-toolkit';
import type { DateTime } from 'luxon';
import { getDateRangeForBudgetStartDate } from './budgetHelpers';
import { BUDGET_DATA_QUERY } from './documents';

/**
 * Fetches a month's plan afresh, so that the next screen opens on what has just been written. A failure is left to that
 * screen's own query.
 */
export async function refreshPlan(client: ApolloClient, month: DateTime) {
  const variables = getDateRangeForBudgetStartDate(month);
  await client.query({ query: BUDGET_DATA_QUERY, variables, fetchPolicy: 'network-only' }).catch(noop);
}
