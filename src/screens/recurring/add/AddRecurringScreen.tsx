/*
 * Searches merchants while the person types and opens the chosen one for editing. The typed text
 * drives the field at once, while a trimmed and delayed copy drives the query. Whether a search is
 * under way depends on both, and that one flag governs the query, the reloads, the error and what
 * the empty list says.
 */
import { useState } from 'react';
import { FlatList } from 'react-native';
import { TYPEAHEAD_DEBOUNCE_TIME_MS } from '@common/constants/time';
import { Mobile_SearchMerchantsDocument } from '@common/generated/graphql';
import { ChooserRow } from '@/components/chooser/ChooserRow';
import { Empty } from '@/components/kit/feedback/Empty';
import { LoadingArea } from '@/components/kit/feedback/LoadingArea';
import { ChooserPage } from '@/components/pages/ChooserPage';
import { useQuery } from '@/lib/graphQl/useQuery';
import { useDebounce } from '@/lib/hooks/useDebounce';
import { useScreenRetry } from '@/lib/hooks/useScreenRetry';
import { useNavigation } from '@/navigation/useNavigation';
import { useReloadOn } from '@/navigation/useReloadOn';
import { MerchantLogo } from '@/screens/merchants/shared/MerchantLogo';
import { LIST_COLUMN } from '@/theme/pageColumn';

/**
 * Counted after trimming, so "ab" followed by a space is still too short.
 */
const MIN_SEARCH_LENGTH = 3;
const SEARCH_HINT = 'Enter a search term above to find merchants with recurring transactions';

/** Finds a merchant by name, and opens it with its recurring switch already on. */
export function AddRecurringScreen() {
  const { showModalByName } = useNavigation();
  const [typed, setTyped] = useState('');
  const search = useDebounce(typed.trim(), TYPEAHEAD_DEBOUNCE_TIME_MS);
  // The delayed text must be long enough for the query, and the typed text so that results vanish
  // as soon as the field is shortened. Going from "net" to "ne" ends the search at once, though
  // search still holds "net" until the delay is over.
  const isSearching = typed.trim().length >= MIN_SEARCH_LENGTH && search.length >= MIN_SEARCH_LENGTH;

  const { data, isDataAvailable, isNetworkRequestInFlight, error, refetch } = useQuery(Mobile_SearchMerchantsDocument, {
    variables: { search },
    skip: !isSearching,
  });
  // Merchants can change in the screen opened from here, so the list is fetched again, but only if
  // there is a search to repeat.
  useReloadOn(['merchants'], () => isSearching && refetch());
  // An error takes over the screen only while there are no results to show; a failed reload leaves
  // the present list in place.
  const { screenError } = useScreenRetry({ error: isSearching && !isDataAvailable && error, retryFn: refetch });
  // Dropped when no search is under way, as the query may still hold the results of the last one.
  const merchants = isSearching && isDataAvailable ? data?.merchants : undefined;

  function renderEmpty() {
    if (!isSearching) return <Empty icon="search" title="Search for a merchant" subtitle={SEARCH_HINT} />;
    // Missing merchants count as loading, so that "Couldn't find any" is said only after an empty
    // answer has arrived.
    if (isNetworkRequestInFlight || !merchants) return <LoadingArea />;
    return (
      <Empty icon="search" title={`Couldn't find any merchants matching "${search}"`} subtitle={`${SEARCH_HINT}.`} />
    );
  }

  return (
    <ChooserPage
      title="Add recurring"
      search={typed}
      searchPlaceholder="Enter 3 characters or more..."
      onChangeSearch={setTyped}
      screenError={screenError}
    >
      <FlatList
        data={merchants}
        keyExtractor={({ id }) => id}
        keyboardShouldPersistTaps="handled"
        contentContainerStyle={[LIST_COLUMN, { flexGrow: 1 }]}
        ListEmptyComponent={renderEmpty()}
        renderItem={({ item }) => (
          <ChooserRow
            title={item.name}
            icon={<MerchantLogo url={item.logoUrl} size={24} />}
            transactionCount={item.transactionCount}
            onPress={() =>
              showModalByName('EditMerchant', {
                merchantId: item.id,
                hideOptions: true,
                initialValues: { isRecurring: true },
              })
            }
          />
        )}
      />
    </ChooserPage>
  );
}
