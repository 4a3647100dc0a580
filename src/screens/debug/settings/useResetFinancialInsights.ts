/*
 * Deletes the household's insights one by one, switches continuous monitoring off and then clears
 * what the cache holds of them. The IDs are fetched first, the writes run side by side, and the
 * cache is touched only once all of them have succeeded.
 */
import { useApolloClient } from '@apollo/client/react';
import { alertFailedWrite } from '@/lib/errors/alerts';
import { gql } from '@/lib/graphQl/gql';
import { useWrite } from '@/lib/graphQl/useWrite';
import { useStableCallback } from '@/lib/hooks/useStableCallback';
import { showAlert } from '@/platform/alert';
import { useHouseholdPreferences } from '@/screens/household/shared/useHouseholdPreferences';
import { pluralize } from '@common/lib/pluralize';

const GET_INSIGHT_IDS = gql(`
  query Mobile_DebugGetFinancialInsightIds {
    financialInsights {
      id
    }
  }
`);

const SOFT_DELETE_INSIGHT = gql(`
  mutation Mobile_DebugSoftDeleteFinancialInsight($id: ID!) {
    softDeleteFinancialInsight(id: $id) {
      success
    }
  }
`);

/**
 * Root query fields whose cached answers no longer hold after the reset; a further query that
 * depends on the insights or the opt-in belongs here too.
 */
const STALE_FIELDS = ['financialInsightRuns', 'financialInsights', 'householdPreferences'];

/** Deletes the household's advice and takes its opt-in back, so that all of it can begin anew. */
export function useResetFinancialInsights() {
  const client = useApolloClient();
  const softDelete = useWrite(SOFT_DELETE_INSIGHT);
  const { updateHouseholdPreferences } = useHouseholdPreferences();

  return useStableCallback(async () => {
    try {
      // Goes to the network, since cached IDs could miss newer insights or name deleted ones.
      // Without data the list is empty and only the preference is written.
      const { data } = await client.query({ query: GET_INSIGHT_IDS, fetchPolicy: 'network-only' });
      const ids = data?.financialInsights.map(({ id }) => id) ?? [];
      await Promise.all([
        ...ids.map((id) => softDelete({ id })),
        updateHouseholdPreferences({ continuousFinancialMonitoringEnabled: false }),
      ]);
      // Evicting by field name without arguments removes the field for every set of arguments. The
      // collection afterwards drops the objects nothing refers to any longer.
      for (const fieldName of STALE_FIELDS) client.cache.evict({ id: 'ROOT_QUERY', fieldName });
      client.cache.gc();
      showAlert('Success', `${pluralize('insight', ids.length, { inclusive: true })} deleted and opt-in reset.`);
    } catch (error) {
      alertFailedWrite(error, { title: 'Error', text: String(error) });
    }
  });
}
