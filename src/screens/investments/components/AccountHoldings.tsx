/*
 * Puts the shared holdings list into a card for a single account and decides where a press leads.
 * The list gets the account's id and hands the pressed aggregate to open, while the button shows
 * the security search as a modal for the same account.
 */
import { View } from 'react-native';
import { QelButton } from '@/components/qel/QelButton';
import { useNavigation } from '@/navigation/useNavigation';
import { HoldingsListContainer } from '../holdings/HoldingsListContainer';
import type { ListedAggregate } from '../holdings/periods';
import { HoldingAggregateDetailScreenRoute, HoldingDetailScreenRoute, SelectSecurityScreenRoute } from '../routes';

/** A card of one account's holdings, each leading to its detail, with a way to add another. */
export function AccountHoldings({ account }: { account: { id: string; isManual: boolean } }) {
  const { id: accountId, isManual } = account;
  const { push, showModal } = useNavigation();

  // An account can hold one security in several positions.
  function open(holdingAggregate: ListedAggregate) {
    // Taking two elements is enough to tell a single position from several. Exactly one opens its
    // own detail; several, or none, open the screen of the aggregate.
    const [holding, another] = holdingAggregate.holdings;
    if (holding && !another)
      push(HoldingDetailScreenRoute, { holding, security: holdingAggregate.security, showAccountHeader: true });
    else push(HoldingAggregateDetailScreenRoute, { holdingAggregate });
  }

  // A manual account passes no emptyText, which leaves the wording to the list, since no
  // institution reports on it.
  return (
    <View className="overflow-hidden rounded-lg bg-background-primary shadow-sm">
      <HoldingsListContainer
        showManualHoldingIndicator
        accountId={accountId}
        emptyText={isManual ? undefined : 'Your institution doesn’t say what this account holds.'}
        onPressHoldingAggregate={open}
      />
      <QelButton className="m-default" onPress={() => showModal(SelectSecurityScreenRoute, { accountId })}>
        Add holding
      </QelButton>
    </View>
  );
}
