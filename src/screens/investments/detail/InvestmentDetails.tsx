/*
 * Draws the body shared by the detail of a single holding and that of an aggregate. The date
 * filters in the store decide the range of two histories, the security's own and the benchmark's,
 * which meet in one chart. Below it the form gets the first holding together with the figures the
 * caller passed, so the caller decides whether those describe one holding or a sum.
 */
import { View } from 'react-native';
import { Icon } from '@/components/kit/media/Icon';
import { QelText } from '@/components/qel/QelText';
import { useSelector } from '@/state/hooks';
import {
  getInvestmentFiltersForHistoricalPerformanceInput,
  getInvestmentFiltersForSecurityHistoricalPerformanceInput,
} from '@/state/investments/selectors';
import type { HoldingFieldsFragment, HoldingSecurityFieldsFragment } from '@common/generated/graphql';
import type { Maybe } from '@common/lib/guards';
import { PerformanceChart } from '../performance/PerformanceChart';
import { getHoldingPricingInfo } from '../pricing';
import { DetailSection } from './DetailSection';
import { HoldingDetailsForm } from './HoldingDetailsForm';
import { useSecurityHistory } from './useSecurityHistory';

interface Props {
  /**
   * Without a security there is no chart, and neither history is requested.
   */
  security: Maybe<HoldingSecurityFieldsFragment>;
  /** The first is the one that is edited. */
  holdings: readonly HoldingFieldsFragment[];
  /**
   * This and the fields below, up to the aggregate flag, are collected by the rest parameter and
   * spread into the form unchanged. A new prop here would therefore reach the form as well.
   */
  basis: Maybe<number>;
  quantity: Maybe<number>;
  totalValue: Maybe<number>;
  isHoldingAggregate?: boolean;
}

/**
 * Stands in for the line when no history came back. An undefined chart and an empty one count the
 * same, and the note waits until loading has ended so that it doesn't flash up first.
 */
function NoHistoryNote() {
  return (
    <View className="flex-row items-center gap-sm bg-background-primary p-default">
      <View className="rounded-md bg-background-secondary p-xs">
        <Icon name="circle-slashed" color="content.secondary" />
      </View>
      <QelText size="sm" color="secondary" className="shrink italic">
        Historical data not available for this holding
      </QelText>
    </View>
  );
}

/** A security's price over time, and the figures of one or all of its holdings. */
export function InvestmentDetails({ security, holdings: [holding], ...figures }: Props) {
  const range = useSelector(getInvestmentFiltersForSecurityHistoricalPerformanceInput);
  const benchmarkInput = useSelector(getInvestmentFiltersForHistoricalPerformanceInput);
  // An empty list of ids makes the hook skip its query, which is how a missing security is handled
  // without calling the hook conditionally.
  const history = useSecurityHistory({ ...range, securityIds: security ? [security.id] : [] });
  // The benchmark is fetched just to be compared with a security, so without one it gets the same
  // empty list. The chart counts as loading until both histories are in.
  const benchmark = useSecurityHistory(security ? benchmarkInput : { ...range, securityIds: [] });

  return (
    <View className="gap-xs">
      {security && (
        <View className="bg-background-primary pb-xs">
          <PerformanceChart
            performance={{
              totalValue: getHoldingPricingInfo(holding, security).price ?? 0,
              historicalChart: history.chart,
            }}
            pricedSince={security.pricedSince}
            benchmarkPerformanceData={benchmark.chart}
            customTitle={security.ticker || security.typeDisplay}
            valueLabel={security.name}
            isLoading={history.isLoading || benchmark.isLoading}
          />
        </View>
      )}
      {!history.isLoading && !history.chart?.length && <NoHistoryNote />}
      {holding && (
        <DetailSection title="Details">
          <HoldingDetailsForm holding={holding} {...figures} />
        </DetailSection>
      )}
    </View>
  );
}
