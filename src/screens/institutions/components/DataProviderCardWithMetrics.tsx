/*
 * Shows one provider of an institution with three ratings, a connect button and any notice above
 * the info level. Ratings come from `useCredentialMetrics` and notices from
 * `useInstitutionNotices`, both looked up by institution and provider, so each card in a list
 * stands on its own. The card keeps no state: a press passes its provider to `onConnect`, and the
 * parent decides what follows.
 */
import { View } from 'react-native';
import { Badge } from '@/components/kit/feedback/Badge';
import { QelButton } from '@/components/qel/QelButton';
import { QelText } from '@/components/qel/QelText';
import type { DataProviderLegacy } from '@common/generated/graphql';
import { institutionsApi, type ConnectionMetrics } from '../institutionsApi';
import { getDisplayName } from '../institutionStatus';
import { NoticeSeverity } from '../notices';
import { useCredentialMetrics } from '../useCredentialMetrics';
import { useInstitutionNotices } from '../useInstitutionNotices';
import { DataProviderMark } from './DataProviderMark';
import { IssuesReportedCard } from './IssuesReportedCard';
import { MetricPill } from './MetricPill';

/**
 * The order here is the order on screen, left to right. The keys are checked against
 * `ConnectionMetrics`, so a metric renamed there fails to compile here.
 */
const METRICS: [key: keyof ConnectionMetrics, label: string][] = [
  ['first_connection_success', 'Success'],
  ['connection_longevity', 'Longevity'],
  ['average_update_time', 'Updates'],
];

interface Props {
  dataProvider: DataProviderLegacy;
  isDefault?: boolean;
  institutionId: string;
  onConnect: (dataProvider: DataProviderLegacy) => void;
}

/** One way to reach an institution, with how well it does. */
export function DataProviderCardWithMetrics({ dataProvider, isDefault, institutionId, onConnect }: Props) {
  // The method is read from `institutionsApi` on each render, not once at import, which lets a
  // story replace it on that object beforehand.
  const item = useCredentialMetrics({
    institutionId,
    dataProvider,
    getInstitutionStatusMethod: institutionsApi.getInstitutionStatusDataById,
  });
  const { getNoticeForInstitution } = useInstitutionNotices();
  const notice = getNoticeForInstitution(institutionId, dataProvider);
  const name = getDisplayName(dataProvider);

  // A missing item, metric or rating becomes 0, which `MetricPill` draws as an empty meter, so the
  // row keeps its shape without data. A notice of `Info` severity adds no card.
  return (
    <View className="gap-default rounded-lg border border-border-secondary p-default">
      <View className="flex-row items-center gap-sm">
        <DataProviderMark dataProvider={dataProvider} />
        <View className="shrink grow flex-row flex-wrap items-center gap-xs">
          <QelText weight="medium">{name}</QelText>
          {isDefault && (
            <Badge color="blue" style={{ borderRadius: 999 }}>
              Default
            </Badge>
          )}
        </View>
        <QelButton
          size="sm"
          variant={isDefault ? 'primary' : 'default'}
          aria-label={`Connect with ${name}`}
          onPress={() => onConnect(dataProvider)}
        >
          Connect
        </QelButton>
      </View>
      <View className="flex-row gap-xs">
        {METRICS.map(([key, label]) => (
          <View key={key} className="flex-1 items-start gap-2xs">
            <QelText size="xs" color="secondary">
              {label}
            </QelText>
            <MetricPill label={label} value={item?.metrics[key]?.pill_value ?? 0} />
          </View>
        ))}
      </View>
      {notice && notice.severity !== NoticeSeverity.Info && (
        <IssuesReportedCard
          issuesMessage={notice.publicMessage}
          severity={notice.severity}
          lastUpdatedAt={notice.startsAt}
        />
      )}
    </View>
  );
}
