/*
 * Lets a member search for a security and hands the chosen one to the next screen, which adds it
 * as a holding. The typed text feeds the input at once, while a delayed copy of it feeds the
 * query, so the two can differ for a moment. The state of the query then decides between a
 * spinner, an error with a retry, and the list. The account props are not read here; they travel
 * on with the id of the pressed security.
 */
import { useState } from 'react';
import { FlatList, View } from 'react-native';
import { TYPEAHEAD_DEBOUNCE_TIME_MS } from '@common/constants/time';
import { SecuritySearchDocument } from '@common/generated/graphql';
import type { Maybe } from '@common/lib/guards';
import { pluralize } from '@common/lib/pluralize';
import { Empty } from '@/components/kit/feedback/Empty';
import { ErrorScreen } from '@/components/kit/feedback/ErrorScreen';
import { ChooserPage } from '@/components/pages/ChooserPage';
import { ListBand } from '@/components/kit/lists/ListBand';
import { QelSpinner } from '@/components/qel/QelSpinner';
import { useQuery } from '@/lib/graphQl/useQuery';
import { useDebounce } from '@/lib/hooks/useDebounce';
import { useBottomInset } from '@/navigation/useBottomInset';
import { useNavigation } from '@/navigation/useNavigation';
import { LIST_COLUMN } from '@/theme/pageColumn';
import { SecurityListItem } from '../components/SecurityListItem';
import { AddHoldingScreenRoute } from '../routes';

const RESULT_LIMIT = 25;

interface Props {
  /** Without one, the next screen asks for it. */
  accountId?: Maybe<string>;
  accountName?: Maybe<string>;
  accountSubtype?: Maybe<string>;
  /** Leads away once a holding has been added. By default the search closes. */
  onDone?: () => void;
}

export function SelectSecurityScreen({ accountId, accountName, accountSubtype, onDone }: Props) {
  const { push, goBack } = useNavigation();
  const paddingBottom = useBottomInset();
  const [typed, setTyped] = useState('');
  // The query takes this delayed copy, so fast typing doesn't cause a request for each keystroke.
  // The input keeps using typed, since feeding it the delayed text would make it lag behind the
  // keys.
  const search = useDebounce(typed, TYPEAHEAD_DEBOUNCE_TIME_MS);
  const { data, error, isDataAvailable, isNetworkRequestInFlight, refetch } = useQuery(SecuritySearchDocument, {
    variables: { search, limit: RESULT_LIMIT },
  });
  const securities = data?.securities ?? [];

  function drawResults() {
    // Asked before the error, so that a retry with nothing to show gives the spinner rather than
    // the old error. Once data is available, neither replaces the list.
    if (!isDataAvailable && isNetworkRequestInFlight) {
      return (
        <View className="flex-1 items-center justify-center pb-4xl">
          <QelSpinner />
        </View>
      );
    }
    if (!isDataAvailable && error) return <ErrorScreen screenError={{ onRetry: refetch }} />;
    // Taps are handled while the keyboard is up, so the first press on a row opens it instead of
    // merely closing the keyboard.
    return (
      <FlatList
        data={securities}
        keyExtractor={({ id }) => id}
        keyboardShouldPersistTaps="handled"
        keyboardDismissMode="on-drag"
        initialNumToRender={RESULT_LIMIT}
        contentContainerClassName="grow"
        contentContainerStyle={[LIST_COLUMN, { paddingBottom }]}
        ListEmptyComponent={
          <Empty
            icon="search"
            title="No securities found"
            subtitle={`We couldn't find any securities matching your search of "${typed}".`}
          />
        }
        renderItem={({ item }) => (
          <SecurityListItem
            name={item.name}
            ticker={item.ticker}
            logo={item.logo}
            currentPrice={item.currentPrice}
            variationPercent={item.oneDayChangePercent}
            onPress={() =>
              push(AddHoldingScreenRoute, {
                accountId,
                accountName,
                accountSubtype,
                securityId: item.id,
                onAdded: onDone ?? goBack,
              })
            }
          />
        )}
      />
    );
  }

  // Blank until data is available, so no count of 0 shows during a load. It counts the rows
  // received, for which the query sets a limit of 25, not all the matches there may be.
  const found = isDataAvailable ? `${pluralize('result', securities.length, { inclusive: true })} found` : '';

  return (
    <ChooserPage
      title="Add holding"
      search={typed}
      searchPlaceholder="Search for a company or symbol..."
      onChangeSearch={setTyped}
    >
      <ListBand title={search ? found : 'Most popular'} />
      {drawResults()}
    </ChooserPage>
  );
}
