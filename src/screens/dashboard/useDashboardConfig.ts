import type { WatchQueryFetchPolicy } from '@apollo/client';
import { useApolloClient } from '@apollo/client/react';
import { useMemo } from 'react';
import { getChanges } from '@/components/forms/getChanges';
import { useQuery } from '@/lib/graphQl/useQuery';
import { useSubmission } from '@/lib/graphQl/useSubmission';
import { useWrite } from '@/lib/graphQl/useWrite';
import { useStableCallback } from '@/lib/hooks/useStableCallback';
import { getDashboardConfig } from '@/state/dashboard/selectors';
import { setDashboardConfig } from '@/state/dashboard/slice';
import { useDispatch, useSelector } from '@/state/hooks';
import {
  Common_UpdateDashboardConfigDocument,
  GetDashboardConfigDocument,
  type Common_UpdateDashboardConfigMutation,
  type GetDashboardConfigQuery,
} from '@common/generated/graphql';
import {
  getWidgetOrder,
  readDashboardConfig,
  type DashboardConfig,
  type PlatformDashboardConfig,
} from '@common/lib/dashboard/config';

export const GET_DASHBOARD_CONFIG_QUERY = GetDashboardConfigDocument;

/** A function is given the half as the server holds it, which a caller may not have seen yet. */
type HalfUpdate = PlatformDashboardConfig | ((current: PlatformDashboardConfig) => PlatformDashboardConfig);

interface Options {
  onUpdateConfig?: (half: PlatformDashboardConfig) => void;
  /** "cache-first" for a card, since the dashboard around it asks. */
  fetchPolicy?: WatchQueryFetchPolicy;
}

function getSavedConfig(data: GetDashboardConfigQuery | undefined) {
  const saved = data?.myHousehold.preferences.dashboardConfig;
  return saved ? readDashboardConfig(saved) : undefined;
}

/** Each part that can be changed by itself, so that two members can arrange the dashboard at the same time. */
const getParts = (half: PlatformDashboardConfig) => ({ ...half.widgets, order: getWidgetOrder(half) });

function getHalfChanges(half: PlatformDashboardConfig, stored: ReturnType<typeof getParts>) {
  const { order, ...widgets } = getChanges(getParts(half), stored);
  return { ...(order && { layout: half.layout }), widgets };
}

const getOptimisticAnswer = (id: string, { web, mobile }: DashboardConfig): Common_UpdateDashboardConfigMutation => ({
  __typename: 'Mutation',
  updateDashboardConfig: {
    __typename: 'UpdateDashboardConfigMutation',
    errors: null,
    household: {
      __typename: 'Household',
      id,
      preferences: {
        __typename: 'HouseholdPreferences',
        dashboardConfig: {
          __typename: 'DashboardConfig',
          web: { __typename: 'PlatformDashboardConfig', ...web },
          mobile: { __typename: 'PlatformDashboardConfig', ...mobile },
        },
      },
    },
  },
});

/**
 * `[half, updateConfig, status]`: one platform's half of the household's dashboard. Until the server has answered
 * (`status.isRead`), it is the last one that this device saw. `updateConfig` rejects when nothing was saved.
 */
export function useDashboardConfig(platform: keyof DashboardConfig, { onUpdateConfig, fetchPolicy }: Options = {}) {
  const client = useApolloClient();
  const dispatch = useDispatch();
  const remembered = useSelector(getDashboardConfig);
  const save = useWrite(Common_UpdateDashboardConfigDocument);
  const submission = useSubmission<ReturnType<typeof getParts>>();
  const { data, error, refetch } = useQuery(GET_DASHBOARD_CONFIG_QUERY, {
    fetchPolicy,
    onCompleted(answer) {
      const saved = getSavedConfig(answer);
      if (saved) dispatch(setDashboardConfig(saved));
    },
  });
  const config = useMemo(() => getSavedConfig(data), [data]) ?? remembered;

  const updateConfig = useStableCallback(async (update: HalfUpdate, optimistic: boolean = false) => {
    // An update built on a guess would wipe what the household has arranged.
    const read = data ?? (await client.query({ query: GET_DASHBOARD_CONFIG_QUERY, fetchPolicy: 'network-only' })).data;
    if (!read) throw new Error('The dashboard could not be read.');

    const saved = getSavedConfig(read);
    const current = saved ?? remembered;
    const half = typeof update === 'function' ? update(current[platform]) : update;
    const whole = { ...current, [platform]: half };
    await submission.run(
      getParts(half),
      (stored) =>
        save(
          { input: JSON.stringify(saved ? { [platform]: getHalfChanges(half, stored) } : whole) },
          { optimisticResponse: optimistic ? getOptimisticAnswer(read.myHousehold.id, whole) : undefined },
        ),
      getParts(current[platform]),
    );
    onUpdateConfig?.(half);
    dispatch(setDashboardConfig(whole));
  });

  return [config[platform], updateConfig, { isRead: !!data, error, refetch }] as const;
}
