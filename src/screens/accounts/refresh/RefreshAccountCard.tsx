/*
 * Shows one account's logo, name, status and an indicator of how its refresh is going. The status
 * text and the percentage come from a hook that simulates progress, with the text derived from the
 * account as a fallback. A state that isn't terminal gets the rotating ring; a terminal one gets a
 * badge or, if it failed, a warning sign, a red border and the details of the error.
 */
import { View } from 'react-native';
import { ForceRefreshAccountState } from '@common/generated/graphql';
import { Badge } from '@/components/kit/feedback/Badge';
import { Icon } from '@/components/kit/media/Icon';
import { QelPressable } from '@/components/qel/QelPressable';
import { QelText } from '@/components/qel/QelText';
import { InstitutionLogo } from '@/screens/institutions/InstitutionLogo';
import { cn } from '@/theme/classNames';
import { getStatusText, isTerminalState, type AccountRefreshProgress } from '../shared/refresh/refreshProgress';
import { RING_SIZE, RotatingArcRing } from './RotatingArcRing';
import { useSyntheticSyncProgress } from '../shared/refresh/useSyntheticSyncProgress';

/**
 * Rendered for terminal states only. A completed refresh with 12 new transactions reads "12 new";
 * with none it reads "Up to date", as does any other state that isn't an error, such as a skipped
 * account.
 */
function AccountBadge({ state, newTransactionCount }: Pick<AccountRefreshProgress, 'state' | 'newTransactionCount'>) {
  // The sign is centred in a box as wide as the ring, so that it stands where the ring was.
  if (state === ForceRefreshAccountState.ERRORED) {
    return (
      <View className="items-center" style={{ width: RING_SIZE }}>
        <Icon name="alert-triangle" size={16} color="content.danger" />
      </View>
    );
  }
  // The count matters only for a completed refresh; in other states it is ignored.
  const hasNews = state === ForceRefreshAccountState.COMPLETED && newTransactionCount > 0;
  return hasNews ? <Badge color="green">{newTransactionCount} new</Badge> : <Badge color="blue">Up to date</Badge>;
}

interface Props {
  account: AccountRefreshProgress;
  onPress?: (accountId: string) => void;
}

/** One account's stage in a refresh. */
export function RefreshAccountCard({ account, onPress }: Props) {
  const { accountId, accountName, institutionLogoUrl, state, errorDetail } = account;
  // Called whatever the state is, as hooks must be. The percentage is used only while the ring
  // shows.
  const synthetic = useSyntheticSyncProgress(account);
  // A failure also lifts the limit of one line, so the status and its detail, joined by a colon,
  // can wrap and be read in full.
  const hasFailed = state === ForceRefreshAccountState.ERRORED;
  // `??` falls back only on null or undefined, so a simulated text takes precedence whenever there
  // is one.
  const status = synthetic.statusText ?? getStatusText(account);

  return (
    <QelPressable
      onPress={onPress && (() => onPress(accountId))}
      className={cn(
        'flex-row items-center gap-sm rounded-lg border bg-background-primary p-sm',
        hasFailed ? 'border-border-danger' : 'border-divider-primary',
        onPress && 'active:bg-background-primary-hover web:hover:bg-background-primary-hover',
      )}
    >
      {institutionLogoUrl ? (
        <InstitutionLogo logo={{ kind: 'network', uri: institutionLogoUrl }} size={24} />
      ) : (
        <View className="size-6 items-center justify-center rounded-full bg-background-secondary">
          <Icon name="building" size={14} color="content.secondary" />
        </View>
      )}
      <View className="flex-1">
        <QelText size="sm" weight="medium" numberOfLines={1}>
          {accountName}
        </QelText>
        <QelText size="xs" color={hasFailed ? 'danger' : 'secondary'} numberOfLines={hasFailed ? undefined : 1}>
          {hasFailed && errorDetail ? `${status}: ${errorDetail}` : status}
        </QelText>
      </View>
      {isTerminalState(state) ? (
        <AccountBadge state={state} newTransactionCount={account.newTransactionCount} />
      ) : (
        <RotatingArcRing state={state} percent={synthetic.percent} />
      )}
    </QelPressable>
  );
}
