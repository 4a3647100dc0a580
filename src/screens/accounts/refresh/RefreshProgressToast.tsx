/*
 * Shows the active refresh as a small toast that is either running, completed or rate limited. The
 * store supplies the operation id, account order and rate limit flag, and useForceRefreshOperation
 * supplies the polled counts. Completed and rate limited toasts close themselves after a delay,
 * while a running one waits for the user or its host. Unmounting is the single point where the
 * refresh is dismissed in the store, except when the toast gives way to the details sheet, which
 * then takes over that duty.
 */
import { useEffect, useEffectEvent, useRef } from 'react';
import { View } from 'react-native';
import { AnalyticsEventNames } from '@common/constants/analytics';
import { MS_PER_SECOND } from '@common/constants/time';
import { Icon } from '@/components/kit/media/Icon';
import { RotateView } from '@/components/kit/motion/RotateView';
import { QelPressable } from '@/components/qel/QelPressable';
import { QelProgress } from '@/components/qel/QelProgress';
import { QelToast } from '@/components/qel/QelToast';
import { track } from '@/lib/analytics/analytics';
import { navigation } from '@/navigation/navigation';
import { passesPrivacyGate } from '@/navigation/privacyGate';
import { useDispatch, useSelector } from '@/state/hooks';
import {
  getActiveForceRefreshOperationId,
  getForceRefreshOrderedAccounts,
  getForceRefreshRateLimitError,
} from '@/state/persistentUi/selectors';
import { RefreshProgressModalRoute } from '../routes';
import { dismissRefresh } from './dismissRefresh';
import {
  getBarPercent,
  getCompletionSummary,
  getFailureSummary,
  type RefreshOperation,
} from '../shared/refresh/refreshProgress';
import { useForceRefreshOperation } from './useForceRefreshOperation';
import { announceSync } from '../shared/refresh/useSyncWatch';

const RATE_LIMIT_LIFE_MS = 5 * MS_PER_SECOND;
const COMPLETED_LIFE_MS = 10 * MS_PER_SECOND;

const WARNING = <Icon name="alert-triangle" size={22} color="content.warning" />;

const RATE_LIMITED = {
  icon: WARNING,
  title: "You've recently refreshed your accounts. Try again in about an hour",
};

/**
 * A failure changes the icon and takes over the title, but the bar is still full because the
 * operation itself has ended.
 */
function describeCompleted({ accounts }: RefreshOperation) {
  const failures = getFailureSummary(accounts);
  return {
    icon: failures ? WARNING : <Icon name="check-circle" size={22} color="content.success" />,
    title: failures ?? 'Your accounts are up to date',
    description: getCompletionSummary(accounts),
    percent: 100,
  };
}

/**
 * With 3 of 4 done the title reads "3 of 4 accounts synced"; a total of 0 is taken as not yet
 * known and gives "0 of ... accounts synced".
 */
const describeRunning = (done: number, total: number) => ({
  icon: (
    <RotateView>
      <Icon name="refresh-cw" size={16} />
    </RotateView>
  ),
  title: `${done} of ${total || '...'} accounts synced`,
  description: 'Tap to view details',
  percent: getBarPercent(done, total),
});

/**
 * The rate limited look has neither description nor percent, so both are optional, and a missing
 * percent leaves out the bar.
 */
type Look = typeof RATE_LIMITED & { description?: string; percent?: number };

interface Props {
  /** Closes this toast. */
  onDismiss?: () => void;
  /** Opens it again, after its details sheet. */
  onReopen?: () => void;
  /** Runs once the toast has gone for any reason but its details sheet. */
  onDismissed?: () => void;
}

/** How far the active refresh has come. */
export function RefreshProgressToast({ onDismiss, onReopen, onDismissed }: Props) {
  const dispatch = useDispatch();
  const operationId = useSelector(getActiveForceRefreshOperationId);
  const orderedAccounts = useSelector(getForceRefreshOrderedAccounts);
  const isRateLimited = useSelector(getForceRefreshRateLimitError);
  const { operation, isCompleted } = useForceRefreshOperation(operationId);
  // Tells the unmount cleanup that the toast is closing in favour of the details sheet. A ref is
  // enough, as nothing on screen depends on it.
  const isExpanding = useRef(false);

  const close = useEffectEvent(() => onDismiss?.());
  // A change of either flag clears the old timer and starts a new one. The rate limit takes
  // precedence: with both flags set the toast lives 5 seconds, not 10. Calling through the effect
  // event keeps a new onDismiss from restarting the countdown.
  useEffect(() => {
    if (!isRateLimited && !isCompleted) return;
    const timer = setTimeout(() => close(), isRateLimited ? RATE_LIMIT_LIFE_MS : COMPLETED_LIFE_MS);
    return () => clearTimeout(timer);
  }, [isRateLimited, isCompleted]);

  // Any other way out, be it a timer, the close button or the host, records the operation as
  // dismissed, so useSyncTransparencyToast does not resume it later.
  const handleGone = useEffectEvent(() => {
    if (isExpanding.current) return;
    dispatch(dismissRefresh());
    onDismissed?.();
  });
  useEffect(() => () => handleGone(), []);

  // A closed privacy gate returns before anything changes, so the toast stays and no event is
  // tracked.
  const showDetails = () => {
    const { routeName } = RefreshProgressModalRoute;
    if (!passesPrivacyGate(routeName)) return;
    track(AnalyticsEventNames.SyncTransparencyToastShowDetails, { source: 'mobile' });
    // Must be set before onDismiss, because the unmount cleanup reads it. Otherwise dismissRefresh
    // would clear the active id and the sheet would have no operation to follow.
    isExpanding.current = true;
    onDismiss?.();
    // The sheet calls onModalClose only when it goes before completion, which brings this toast
    // back for a refresh that is still running.
    navigation.navigate(routeName, { onModalClose: onReopen });
  };

  // The poll calls announceSync on completion, but a toast closed earlier takes its poll with it,
  // so the call is made here as well.
  const dismiss = () => {
    track(AnalyticsEventNames.SyncTransparencyToastDismissed, { source: 'mobile', mode: 'toast' });
    announceSync();
    onDismiss?.();
  };

  // Until the first poll answers, the total is the number of stored accounts: with 4 of them the
  // toast starts at "0 of 4".
  const progress =
    operation && isCompleted
      ? describeCompleted(operation)
      : describeRunning(operation?.completedAccountCount ?? 0, operation?.totalAccountCount ?? orderedAccounts.length);
  const { icon, title, description, percent }: Look = isRateLimited ? RATE_LIMITED : progress;

  return (
    <QelToast.Root className="flex-col overflow-hidden">
      <View className="flex-row">
        <QelPressable onPress={isRateLimited ? onDismiss : showDetails} className="flex-1 flex-row active:opacity-70">
          <QelToast.IconSlot className="w-10">{icon}</QelToast.IconSlot>
          <QelToast.Body className="pr-0 pl-sm">
            <QelToast.Title>{title}</QelToast.Title>
            {!!description && <QelToast.Description>{description}</QelToast.Description>}
          </QelToast.Body>
        </QelPressable>
        <QelPressable aria-label="Dismiss" onPress={dismiss} className="justify-center px-default active:opacity-60">
          <Icon name="x" size={18} color="content.secondary" />
        </QelPressable>
      </View>
      {percent !== undefined && (
        <View className="px-default pb-default">
          <QelProgress size="xs" color="content.success" accessibilityLabel="Accounts synced" value={percent} />
        </View>
      )}
    </QelToast.Root>
  );
}
