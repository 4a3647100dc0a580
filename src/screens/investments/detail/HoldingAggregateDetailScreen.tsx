/*
 * Shows the combined figures of a security above the accounts that hold it. It starts from the
 * aggregate handed over on navigation and then follows the Apollo cache, so a reload of the list
 * query also updates this screen.
 */
import { useApolloClient, useFragment } from '@apollo/client/react';
import { HoldingAggregateFieldsFragmentDoc, type HoldingAggregateFieldsFragment } from '@common/generated/graphql';
import { Screen } from '@/components/kit/layout/Screen';
import { ScrollView } from '@/components/kit/layout/ScrollView';
import { useReloadOn } from '@/navigation/useReloadOn';
import { LIST_COLUMN } from '@/theme/pageColumn';
import { GET_HOLDINGS_LIST } from '../documents';
import { HoldingDetailsAccountsList } from './HoldingDetailsAccountsList';
import { InvestmentDetails } from './InvestmentDetails';

/** One security across the accounts that hold it. */
export function HoldingAggregateDetailScreen({
  holdingAggregate,
}: {
  holdingAggregate: HoldingAggregateFieldsFragment;
}) {
  // Its figures are those of the list beneath it, which loads them again once they are edited on the next screen.
  const client = useApolloClient();
  // The result of the refetch lands in the cache, which the fragment below watches. Including a
  // query by its document reaches active queries, so this relies on the list still being mounted.
  useReloadOn(['investments'], () => client.refetchQueries({ include: [GET_HOLDINGS_LIST] }));
  // Reads the cached entity by its type name and id and sends no request of its own.
  const cached = useFragment({
    fragment: HoldingAggregateFieldsFragmentDoc,
    fragmentName: 'HoldingAggregateFields',
    from: { __typename: 'AggregateHolding', id: holdingAggregate.id },
  });
  // While the cache lacks some field of the fragment, its data is partial. The aggregate from
  // navigation is then used as a whole, so old and new figures aren't mixed.
  const { security, holdings, basis, quantity, totalValue } = cached.complete ? cached.data : holdingAggregate;

  return (
    <Screen>
      <ScrollView contentContainerClassName="gap-xs pb-2xl" contentContainerStyle={LIST_COLUMN}>
        <InvestmentDetails
          isHoldingAggregate
          security={security}
          holdings={holdings}
          basis={basis}
          quantity={quantity}
          totalValue={totalValue}
        />
        <HoldingDetailsAccountsList security={security} holdings={holdings} />
      </ScrollView>
    </Screen>
  );
}
