import { useNavigation } from '@/navigation/useNavigation';
import { HoldingAggregateDetailScreenRoute, HoldingDetailScreenRoute } from '../routes';
import { HoldingsListContainer } from './HoldingsListContainer';
import type { ListedAggregate } from './periods';

/** The holdings of one account, each leading to its detail. */
export function AccountHoldings({ accountId }: { accountId: string }) {
  const { push } = useNavigation();

  // An account can hold one security in several positions.
  function open(holdingAggregate: ListedAggregate) {
    const [holding, another] = holdingAggregate.holdings;
    if (holding && !another)
      push(HoldingDetailScreenRoute, { holding, security: holdingAggregate.security, showAccountHeader: true });
    else push(HoldingAggregateDetailScreenRoute, { holdingAggregate });
  }

  return <HoldingsListContainer showManualHoldingIndicator accountId={accountId} onPressHoldingAggregate={open} />;
}
