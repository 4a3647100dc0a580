/*
 * Fills the transactions card when no filter is set and there are no rows, and offers to add a
 * transaction by hand. While a bank is still sending its data, the description says so instead of
 * the general text, so that an empty list isn't taken for the final state.
 */
import { Icon } from '@/components/kit/media/Icon';
import { QelButton } from '@/components/qel/QelButton';
import { QelEmpty } from '@/components/qel/QelEmpty';
import { useNavigation } from '@/navigation/useNavigation';
import { BANK_IS_SENDING, useIsBankSending } from '@/screens/accounts/shared/useIsBankSending';
import { AddTransactionScreenRoute } from '@/screens/transactions/routes';

export function NoTransactions() {
  const { showModal } = useNavigation();
  const isBankSending = useIsBankSending();
  return (
    <QelEmpty
      icon={<Icon name="credit-card" size={24} color="content.secondary" />}
      title="No transactions yet"
      description={isBankSending ? BANK_IS_SENDING : 'What you spend and earn will show up here.'}
      className="grow"
    >
      <QelEmpty.Actions>
        <QelButton size="md" onPress={() => showModal(AddTransactionScreenRoute)}>
          Add a transaction
        </QelButton>
      </QelEmpty.Actions>
    </QelEmpty>
  );
}
