/*
 * Shows a list of accounts with their refresh stages under one overall bar and a status line. The
 * operation id and the account order come from the store, the polled counts from
 * useForceRefreshOperation, and buildAccountRefreshProgress joins the two into the rows used by
 * the list and both summaries. What happens on leaving depends on whether the refresh has
 * finished: a finished one is cleared from the store, a running one is handed back to the caller.
 */
import { useEffect, useEffectEvent } from 'react';
import { FlatList, View } from 'react-native';
import { Screen } from '@/components/kit/layout/Screen';
import { QelProgress } from '@/components/qel/QelProgress';
import { QelText } from '@/components/qel/QelText';
import { NavBar } from '@/navigation/bars/NavBar';
import { useNavigation } from '@/navigation/useNavigation';
import { useDispatch, useSelector } from '@/state/hooks';
import { getActiveForceRefreshOperationId, getForceRefreshOrderedAccounts } from '@/state/persistentUi/selectors';
import { useOpenAccount } from '../useOpenAccount';
import { dismissRefresh } from './dismissRefresh';
import { RefreshAccountCard } from './RefreshAccountCard';
import {
  buildAccountRefreshProgress,
  getBarPercent,
  getCompletionSummary,
  getFailureSummary,
} from '../shared/refresh/refreshProgress';
import { useForceRefreshOperation } from './useForceRefreshOperation';

interface Props {
  /** Runs when the sheet goes while the refresh is still running. */
  onModalClose?: () => void;
}

/** Each account's stage in the active refresh. It reads the store, so it also works when opened before the answer. */
export function RefreshProgressModal({ onModalClose }: Props) {
  const dispatch = useDispatch();
  const { dismissModal } = useNavigation();
  const openAccount = useOpenAccount();
  const { operation, isCompleted } = useForceRefreshOperation(useSelector(getActiveForceRefreshOperationId));
  // Before the first answer operation is null, so the rows are built from the stored accounts
  // alone.
  const rows = buildAccountRefreshProgress(useSelector(getForceRefreshOrderedAccounts), operation?.accounts);

  // An effect event sees the values of the latest render. A plain closure in the effect below
  // would keep isCompleted from the first render and treat a finished refresh as still running.
  const handleGone = useEffectEvent(() => {
    if (isCompleted) dispatch(dismissRefresh());
    else onModalClose?.();
  });
  // The empty dependency list makes this cleanup run on unmount, whichever way the sheet was
  // closed, and not on each poll.
  useEffect(() => () => handleGone(), []);

  const percent = getBarPercent(operation?.completedAccountCount ?? 0, operation?.totalAccountCount ?? 0);
  // This stays false until completion, so account failures are not summed up while others are
  // still syncing.
  const failures = isCompleted && getFailureSummary(rows);

  return (
    <Screen>
      <NavBar
        title={isCompleted ? 'Sync complete' : 'Syncing your accounts'}
        right={{ icon: 'x', onPress: dismissModal }}
      />
      <View className="w-full max-w-form gap-xs self-center p-gutter">
        <QelProgress
          size="xs"
          color="content.success"
          accessibilityLabel="Accounts synced"
          value={isCompleted ? 100 : percent}
        />
        <QelText size="sm" color="secondary" aria-live="polite">
          {isCompleted ? getCompletionSummary(rows) : 'This may take a few minutes.'}
        </QelText>
        {!!failures && (
          <QelText size="sm" color="danger">
            {failures}
          </QelText>
        )}
      </View>
      <FlatList
        contentContainerClassName="w-full max-w-form gap-xs self-center px-gutter pb-2xl"
        data={rows}
        keyExtractor={({ accountId }) => accountId}
        initialNumToRender={15}
        renderItem={({ item }) => <RefreshAccountCard account={item} onPress={openAccount} />}
      />
    </Screen>
  );
}
