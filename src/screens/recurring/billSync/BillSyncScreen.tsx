/*
 * Picks between loading, an error, the introduction and the list of liabilities, going by what
 * `useSpinwheel` reports, and runs the two actions that change the link. Connecting asks for the
 * link and then polls for it; the new `connectionStatus` switches the view, so nothing here has
 * to. Disconnecting is written only after a confirmation.
 */
import { RECURRING } from '@common/copy/recurring';
import { RecurringStreamReviewStatus } from '@common/generated/graphql';
import { pluralize } from '@common/lib/pluralize';
import { RowGroup } from '@/components/forms/RowGroup';
import { ReviewActionButton } from '@/components/kit/buttons/ReviewActionButton';
import { Banner } from '@/components/kit/feedback/Banner';
import { LoadingArea } from '@/components/kit/feedback/LoadingArea';
import { Screen } from '@/components/kit/layout/Screen';
import { DeleteRow } from '@/components/pages/DeleteRow';
import { PageBody } from '@/components/pages/PageBody';
import { QelEmpty } from '@/components/qel/QelEmpty';
import { alertFailedWrite } from '@/lib/errors/alerts';
import { useWrite } from '@/lib/graphQl/useWrite';
import { useLoading } from '@/lib/hooks/useLoading';
import { useScreenRetry } from '@/lib/hooks/useScreenRetry';
import { useNavigation } from '@/navigation/useNavigation';
import { showAlert } from '@/platform/alert';
import { RecurringReviewScreenRoute } from '../routes';
import { BillSyncIntro } from './BillSyncIntro';
import { DISCONNECT_SPINWHEEL } from './documents';
import { LiabilityRow } from './LiabilityRow';
import { useSpinwheel } from './useSpinwheel';

/** Connects the member's credit report, and links its cards and loans to the household's accounts. */
export function BillSyncScreen() {
  const { push } = useNavigation();
  // `report` gathers the rest: the liabilities, the error, the loading flag and `refetch`.
  const { authSpinwheel, syncCreditReport, isSyncingCreditReport, connectionStatus, ...report } = useSpinwheel();
  const { screenError } = useScreenRetry({ error: report.error, retryFn: report.refetch });
  const disconnect = useWrite(DISCONNECT_SPINWHEEL);

  // The order matters, as `syncCreditReport` only watches for a link that `authSpinwheel` has
  // asked for. If the first call throws, the second is skipped and the alert shows. A sync that
  // runs out of time sets `hasGenericError`, which the introduction shows as a banner.
  const [isConnecting, connect] = useLoading(async () => {
    try {
      await authSpinwheel();
      await syncCreditReport();
    } catch (error) {
      alertFailedWrite(error);
    }
  });
  // The failure is caught here because the alert's button discards the promise.
  const [isDisconnecting, disconnectNow] = useLoading(() => disconnect({}).catch(alertFailedWrite));

  const confirmDisconnect = () =>
    showAlert(
      'Disconnect bill sync?',
      'The synced bills and your credit scores are removed. Your accounts and transactions stay.',
      [
        { text: 'Cancel', style: 'cancel' },
        { text: 'Disconnect', style: 'destructive', onPress: () => void disconnectNow() },
      ],
    );

  function renderConnected() {
    const liabilities = report.creditReportLiabilityAccounts ?? [];
    // A liability without a stream has no review status and isn't counted: one pending, one
    // approved and one without a stream give 1, and the button above the list appears. At 0 it is
    // left out.
    const pendingCount = liabilities.filter(
      ({ recurringTransactionStream }) =>
        recurringTransactionStream?.reviewStatus === RecurringStreamReviewStatus.PENDING,
    ).length;

    return (
      <>
        {pendingCount > 0 && (
          <ReviewActionButton
            icon="stack"
            title="Synced bills to review"
            subtitle={`${pluralize('bill', pendingCount, { inclusive: true })} waiting for you`}
            onPress={() => push(RecurringReviewScreenRoute)}
          />
        )}
        <RowGroup isList title="On your credit report">
          {liabilities.length === 0 && (
            <QelEmpty
              title="No cards or loans"
              description="Your credit report has none. They appear here once it does."
            />
          )}
          {liabilities.map((liability) => (
            <LiabilityRow key={liability.id} liability={liability} />
          ))}
        </RowGroup>
        <DeleteRow
          icon="x-circle"
          title="Disconnect bill sync"
          isPending={isDisconnecting}
          onPress={confirmDisconnect}
        />
      </>
    );
  }

  // Loading means neither data nor an error so far. `report.error` is undefined once there is
  // data, so a reload that fails later leaves the list in place.
  if (report.isLoadingCreditReport || screenError) {
    return <Screen screenError={screenError}>{!screenError && <LoadingArea />}</Screen>;
  }
  // `isBusy` needs both flags: `isConnecting` covers the request for the token as well, while
  // `isSyncingCreditReport` tells only of the poll.
  return (
    <Screen>
      <PageBody>
        {connectionStatus.isConnected ? (
          renderConnected()
        ) : (
          <BillSyncIntro
            status={connectionStatus}
            isBusy={isConnecting || isSyncingCreditReport}
            onConnect={() => void connect()}
          />
        )}
        <Banner type="info" icon="info">
          {RECURRING.CREDIT_REPORT_STAND_IN}
        </Banner>
      </PageBody>
    </Screen>
  );
}
