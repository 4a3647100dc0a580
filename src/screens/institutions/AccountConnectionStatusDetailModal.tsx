/*
 * Shows how connections through one data provider do: a row for each metric, then a card if a
 * notice is active, and a link to the status dashboard. It fetches nothing itself; metrics and
 * notice come in as props, and what is absent is either said in words or left out.
 */
import { ScrollView, View } from 'react-native';
import { useSafeAreaInsets } from 'react-native-safe-area-context';
import { CardRow } from '@/components/kit/layout/CardRow';
import { Icon } from '@/components/kit/media/Icon';
import { SlideOverModal } from '@/components/kit/overlays/SlideOverModal';
import { Text } from '@/components/kit/text/Text';
import { QelPressable } from '@/components/qel/QelPressable';
import { openURL } from '@/lib/links/openURL';
import { NavButton } from '@/navigation/bars/NavButton';
import { useNavigation } from '@/navigation/useNavigation';
import { spacePx } from '@/theme/tokens';
import { CONNECTION_STATUS_DASHBOARD_URL } from '@common/constants/urls';
import type { Maybe } from '@common/lib/guards';
import { IssuesReportedCard } from './components/IssuesReportedCard';
import { MetricPill } from './components/MetricPill';
import type { ConnectionMetrics, DataProviderMetrics } from './institutionsApi';
import type { InstitutionNotice } from './notices';

/**
 * Pairs each key of the metrics with its title, in the order of the rows. The title serves twice,
 * for the row and as the label of its pill. A metric that is not listed here is not shown.
 */
const METRICS: [key: keyof ConnectionMetrics, title: string][] = [
  ['first_connection_success', 'Connection success'],
  ['connection_longevity', 'Connection longevity'],
  ['average_update_time', 'Average update time'],
];

interface Props {
  dataProviderDisplay: string;
  /**
   * Null when there are no metrics at all. The rows stay, so the modal keeps its shape.
   */
  healthMetrics: DataProviderMetrics | null;
  /**
   * Without a notice the card is left out, but the dashboard link below it remains.
   */
  activeNotice?: Maybe<Pick<InstitutionNotice, 'publicMessage' | 'severity' | 'startsAt'>>;
}

/** How connections like this one do in all households. */
export function AccountConnectionStatusDetailModal({ dataProviderDisplay, healthMetrics, activeNotice }: Props) {
  const { dismissModal } = useNavigation();
  // Added to the padding inside the scroll view, so that the link at the end can be scrolled clear
  // of the bottom inset.
  const { bottom } = useSafeAreaInsets();

  return (
    <SlideOverModal
      title={dataProviderDisplay}
      headerRight={<NavButton icon="x" color="content.primary" onPress={() => dismissModal()} />}
    >
      <ScrollView
        alwaysBounceVertical={false}
        className="shrink grow-0"
        contentContainerStyle={{ paddingBottom: bottom + spacePx.xl }}
      >
        <View className="border-b border-divider-primary px-xl py-default">
          <Text fontStyle="bold">Trends for this institution and data provider combo across Quorvan:</Text>
        </View>
        {METRICS.map(([key, title]) => {
          // Undefined if the metrics as a whole or this one are absent. Both cases, like an empty
          // value, lead to the text instead of a pill.
          const value = healthMetrics?.metrics[key]?.pill_value;
          return (
            <CardRow key={key} title={title}>
              {value ? (
                <MetricPill label={title} value={value} />
              ) : (
                <Text size="small" color="content.secondary">
                  Data not available
                </Text>
              )}
            </CardRow>
          );
        })}
        <View className="gap-xl px-xl pt-xl">
          {activeNotice && (
            <IssuesReportedCard
              issuesMessage={activeNotice.publicMessage}
              severity={activeNotice.severity}
              lastUpdatedAt={activeNotice.startsAt}
            />
          )}
          <QelPressable
            role="link"
            className="flex-row items-center gap-2xs self-center py-xs"
            onPress={() => void openURL(CONNECTION_STATUS_DASHBOARD_URL)}
          >
            <Text color="content.link">Connection status dashboard</Text>
            <Icon name="arrow-up-right" size={16} color="content.link" />
          </QelPressable>
        </View>
      </ScrollView>
    </SlideOverModal>
  );
}
