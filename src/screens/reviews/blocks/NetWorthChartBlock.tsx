/*
 * Turns snapshots, one per account type and month, into one entry per month and draws these as
 * bars in the height that `FilledChart` hands over. A press on a bar passes that month's entry to
 * a modal, which needs no balances from elsewhere.
 */
import { useMemo } from 'react';
import { NetWorthChart } from '@/components/charts/bars/NetWorthChart';
import { gql } from '@/lib/graphQl/gql';
import { useNavigation } from '@/navigation/useNavigation';
import type { NetWorthChartBlockFieldsFragment } from '@common/generated/graphql';
import { compileMonthlyNetWorthData } from '@common/lib/accounts/monthlyNetWorth';
import { NetWorthChartOverlayModalRoute } from '../routes';
import { FilledChart } from './FilledChart';
import type { BlockProps } from './types';

/**
 * Kept outside the component so that the chart gets the same object on each render.
 */
const NO_MARGINS = { marginHorizontal: 0, marginTop: 0 };

/** Net worth month by month. A press shows what a month's was made of. */
export function NetWorthChartBlock({ data }: BlockProps<NetWorthChartBlockFieldsFragment>) {
  const { showModal } = useNavigation();
  const { snapshotsByAccountType: snapshots } = data;
  // Missing snapshots count as none, which gives the chart an empty start.
  const months = useMemo(() => compileMonthlyNetWorthData(snapshots ?? []), [snapshots]);
  return (
    <FilledChart>
      {(height) => (
        <NetWorthChart
          data={months}
          height={height}
          style={NO_MARGINS}
          onPressBar={([bar]) => {
            // The bar's number is its place in `months`, so the chart must get this very array, in
            // this order. A number without a month opens nothing.
            const chartDatum = months[bar];
            if (chartDatum) showModal(NetWorthChartOverlayModalRoute, { chartDatum });
          }}
        />
      )}
    </FilledChart>
  );
}
NetWorthChartBlock.fragments = {
  NetWorthChartBlockFields: gql(`
    fragment NetWorthChartBlockFields on NetWorthChartBlock {
      snapshotsByAccountType {
        accountType
        month
        balance
      }
    }
  `),
};
