/*
 * Shows how long ago an account was updated and warns when that is too long. One comparison
 * decides the date's color, the icon and the tooltip, which gives either advice or the usual
 * update frequency from the metrics.
 */
import { DateTime } from 'luxon';
import { View } from 'react-native';
import { RelativeDateLabel } from '@/components/kit/text/RelativeDateLabel';
import type { DataProviderMetrics } from '@/screens/institutions/institutionsApi';
import { parseISODate } from '@common/lib/dates';
import { InfoIcon } from './InfoIcon';
import { getMetricTooltipContent, getMetricValue } from './metricTexts';

const HOURS_UNTIL_STALE = 24;

interface Props {
  displayLastUpdatedAt: string;
  credentialMetrics: DataProviderMetrics | null;
}

/** When an account was last updated, and how often that usually happens. */
export function ConnectionUpdateInfo({ displayLastUpdatedAt, credentialMetrics }: Props) {
  // Measured at render, in fractions of an hour, so the warning appears only with the next render
  // after the limit is passed.
  const hours = DateTime.now().diff(parseISODate(displayLastUpdatedAt)).as('hours');
  // An update 30 hours ago is stale, one 23.5 hours ago is not, and exactly 24 still passes.
  const isStale = hours > HOURS_UNTIL_STALE;
  return (
    <View className="flex-row items-center gap-2xs">
      <RelativeDateLabel
        date={displayLastUpdatedAt}
        size="small"
        color={isStale ? 'content.danger' : 'content.primary'}
      />
      <InfoIcon
        isWarning={isStale}
        tooltip={{
          title: 'Last update',
          text: isStale
            ? 'Update this connection to resume sync.'
            : getMetricTooltipContent('updates', getMetricValue('updates', credentialMetrics?.metrics)),
        }}
      />
    </View>
  );
}
