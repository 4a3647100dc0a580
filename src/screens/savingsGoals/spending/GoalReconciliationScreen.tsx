/*
 * Loads the external spending events of one account, lets the user pick a single transfer, and
 * saves the two as a reconciliation. Two queries feed it: the events themselves, and an account
 * summary that tells how much still needs covering. The chosen transfer drives the "covered" line
 * and enables Save, which sends the ids of the loaded events with the transfer's id and then goes
 * back.
 */
import { useState } from 'react';
import { LoadingArea } from '@/components/kit/feedback/LoadingArea';
import { Empty } from '@/components/kit/feedback/Empty';
import { Screen } from '@/components/kit/layout/Screen';
import { CloseBar } from '@/components/pages/CloseBar';
import { PageFooter } from '@/components/pages/PageBody';
import { QelButton } from '@/components/qel/QelButton';
import { QelText } from '@/components/qel/QelText';
import { alertFailedWrite } from '@/lib/errors/alerts';
import { useQuery } from '@/lib/graphQl/useQuery';
import { useSubmission } from '@/lib/graphQl/useSubmission';
import { useWrite } from '@/lib/graphQl/useWrite';
import { useLoading } from '@/lib/hooks/useLoading';
import { useScreenRetry } from '@/lib/hooks/useScreenRetry';
import { formatCurrency } from '@/lib/privacy/formatCurrency';
import { useNavigation } from '@/navigation/useNavigation';
import { useReloadOn } from '@/navigation/useReloadOn';
import {
  EXTERNAL_GOAL_SPENDING_EVENTS_QUERY,
  RECONCILE_EXTERNAL_SPENDING_MUTATION,
  SAVINGS_GOAL_ACCOUNTS_ALLOCATION_SUMMARY,
} from '../shared/documents';
import { SelectableTransactionsList } from '@/screens/transactions/components/SelectableTransactionsList';
import { TRY_LATER } from '@common/copy/general';
import type { TransactionRowFieldsFragment } from '@common/generated/graphql';
import { sumCurrencyAmounts } from '@common/lib/money';
import { makeTransactionFiltersForGoalReconciliation } from '@common/lib/savingsGoals/reconciliation';
import { WaitingPurchases } from './WaitingPurchases';

type Props = { accountId: string; accountName?: string };

/** Covers purchases that a goal paid for from elsewhere, by the transfer that brought its money there. */
export function GoalReconciliationScreen({ accountId, accountName }: Props) {
  const { goBack, canCloseModal } = useNavigation();
  const { data, error, refetch } = useQuery(EXTERNAL_GOAL_SPENDING_EVENTS_QUERY, { variables: { accountId } });
  // An error takes over the screen only while there is no data, so a failed reload leaves the
  // loaded events in place.
  const { screenError } = useScreenRetry({ error: !data && error, retryFn: refetch });
  const summary = useQuery(SAVINGS_GOAL_ACCOUNTS_ALLOCATION_SUMMARY);
  // Both are fetched again together, since the events and the balance left to cover feed the same
  // figures.
  useReloadOn(['goals', 'transactions'], () => Promise.all([refetch(), summary.refetch()]));

  // Made once, so the list gets the same filters object on every render. The account is therefore
  // read on the first render only.
  const [filters] = useState(() => makeTransactionFiltersForGoalReconciliation(accountId));
  const [chosen, setChosen] = useState<TransactionRowFieldsFragment>();

  // Also empty while loading, which is why `renderContent` checks `data` before it calls the list
  // empty.
  const events = data?.externalGoalSpendingEvents ?? [];
  const account = summary.data?.goalAccountsAllocationSummary.find((item) => item.account.id === accountId)?.account;
  // An earlier transfer may have covered a part of an event.
  const spent = Math.abs(sumCurrencyAmounts(events.map(({ amount }) => amount)));
  // Falls back to the full spending until the summary has loaded, or if it has no balance for this
  // account. With purchases of -80 and -40, `spent` is 120; a balance of 90 makes the total 90,
  // and the 30 between them shows as covered before. A balance of 0 is kept.
  const total = account?.balanceNeedingReconciliation ?? spent;
  // Capped, because a transfer can be larger than what is left: against a total of 90, one of -200
  // covers 90 and one of -50 covers 50. Save is open for both, but only the first turns the line
  // green.
  const covered = Math.min(Math.abs(chosen?.amount ?? 0), total);

  const reconcile = useWrite(RECONCILE_EXTERNAL_SPENDING_MUTATION);
  const submission = useSubmission();
  const [isSaving, save] = useLoading(async () => {
    if (!chosen) return;
    // All the loaded events go along, even when the transfer is too small to cover them in full.
    const input = { spendingEventIds: events.map(({ id }) => id), reconciliationTransactionId: chosen.id };
    try {
      // Leaves the screen only once the write has succeeded; after a failure the chosen transfer
      // is still there for another attempt.
      await submission.run(input, () => reconcile({ input }));
      goBack();
    } catch (failure) {
      alertFailedWrite(failure, TRY_LATER);
    }
  });

  function renderContent() {
    if (!data) return <LoadingArea />;
    if (events.length === 0) {
      return (
        <Empty
          icon="check-circle"
          title="Nothing to cover"
          subtitle="No purchase is waiting for money from this account."
        />
      );
    }
    return (
      <>
        <SelectableTransactionsList
          filters={filters}
          onSelect={setChosen}
          ListHeaderComponent={
            <WaitingPurchases
              events={events}
              total={total}
              coveredBefore={sumCurrencyAmounts([spent, -total])}
              accountName={accountName ?? account?.displayName}
            />
          }
        />
        <PageFooter>
          <QelText
            size="sm"
            weight="medium"
            color={chosen && covered === total ? 'success' : 'secondary'}
            aria-live="polite"
            className="text-center tabular-nums"
          >
            {`${formatCurrency(covered)} of ${formatCurrency(total)} covered`}
          </QelText>
          <QelButton variant="primary" size="lg" isLoading={isSaving} disabled={!chosen || isSaving} onPress={save}>
            Save
          </QelButton>
        </PageFooter>
      </>
    );
  }

  return (
    <Screen backgroundColor="background.page" screenError={screenError}>
      {canCloseModal() && <CloseBar />}
      {renderContent()}
    </Screen>
  );
}
