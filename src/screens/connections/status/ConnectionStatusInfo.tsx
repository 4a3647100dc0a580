/*
 * Shows an account's status title with an icon that opens the explanation. The title drives
 * everything: compared with the known labels, it sets the colors and picks what the tooltip holds.
 * A healthy account gets a metric, a disabled one a sentence, and any other problem a repair view
 * that can reconnect it on the spot.
 */
import { View } from 'react-native';
import { Text } from '@/components/kit/text/Text';
import { useNavigation } from '@/navigation/useNavigation';
import type { DataProviderMetrics } from '@/screens/institutions/institutionsApi';
import { getDisplayName } from '@/screens/institutions/institutionStatus';
import type { DisconnectedAccountFieldsFragment } from '@common/generated/graphql';
import { formatISODate } from '@common/lib/dates';
import type { Maybe } from '@common/lib/guards';
import { NewAccountDisconnectedContent } from '../repair/NewAccountDisconnectedContent';
import { CONNECTION_STATUS_LABELS } from './connectionStatus';
import { InfoIcon } from './InfoIcon';
import { getMetricTooltipContent, getMetricValue } from './metricTexts';

interface Props {
  /** One of `CONNECTION_STATUS_LABELS`, or what else keeps the account from being up to date. */
  statusTitle: string;
  credentialMetrics: DataProviderMetrics | null;
  /**
   * Without it, a status other than healthy has a tooltip with a title and nothing more.
   */
  account?: DisconnectedAccountFieldsFragment & { dataProviderDeactivatedAt?: Maybe<string> };
  onReconnected?: () => void;
}

/**
 * Wraps the repair view for use inside the tooltip, which has to close once the connection is
 * back.
 */
function RepairInTooltip({ account, onReconnected }: Required<Pick<Props, 'account'>> & Pick<Props, 'onReconnected'>) {
  const { dismissModal } = useNavigation();
  // Closes the tooltip first, then reports, so the caller's handler runs after the dismissal has
  // been asked for.
  const finish = () => {
    dismissModal();
    onReconnected?.();
  };
  return <NewAccountDisconnectedContent account={account} onReconnected={finish} />;
}

/**
 * Returns the part of the tooltip's props that varies: `text`, `children` or nothing. Healthy is
 * checked before the account, since its metric needs no account.
 */
function describe({ statusTitle, credentialMetrics, account, onReconnected }: Props) {
  if (statusTitle === CONNECTION_STATUS_LABELS.healthy) {
    return { text: getMetricTooltipContent('longevity', getMetricValue('longevity', credentialMetrics?.metrics)) };
  }
  if (!account) return {};
  if (statusTitle === CONNECTION_STATUS_LABELS.disabled) {
    // Without a provider on the credential, the generic words go through `getDisplayName` in its
    // place.
    const provider = getDisplayName(account.credential?.dataProvider ?? 'data provider');
    const deactivatedAt = account.dataProviderDeactivatedAt;
    const date = deactivatedAt ? formatISODate(deactivatedAt, 'D') : 'unknown date';
    return {
      text: `The institution login is still connected however this account was marked disabled by ${provider} at ${date}`,
    };
  }
  // Reached by every title that is neither healthy nor disabled, including ones that aren't among
  // the labels.
  return { children: <RepairInTooltip account={account} onReconnected={onReconnected} /> };
}

/** Whether an account's connection works, and behind the icon why not. */
export function ConnectionStatusInfo(props: Props) {
  // Compared as plain text, so a title that differs from the healthy label in any way shows as a
  // problem.
  const { statusTitle } = props;
  const isHealthy = statusTitle === CONNECTION_STATUS_LABELS.healthy;
  return (
    <View className="flex-row items-center gap-2xs">
      <Text size="small" color={isHealthy ? 'content.primary' : 'content.danger'}>
        {statusTitle}
      </Text>
      <InfoIcon isWarning={!isHealthy} tooltip={{ title: 'Status', ...describe(props) }} />
    </View>
  );
}
