/*
 * Lets the user search the accounts and pick one, then waits for the caller to deal with the
 * choice before going back. Options come from useAccountSelectOptions, are narrowed by the
 * debounced search and then pass through the caller's own filter. While a choice is being handled
 * all rows are disabled, so a second one can't start.
 */
import { useState } from 'react';
import { FlatList, View } from 'react-native';
import { TYPEAHEAD_DEBOUNCE_TIME_MS } from '@common/constants/time';
import type { AccountFilters } from '@common/generated/graphql';
import type { Maybe } from '@common/lib/guards';
import { includesIgnoreCase } from '@common/lib/strings';
import { Empty } from '@/components/kit/feedback/Empty';
import { ChooserPage } from '@/components/pages/ChooserPage';
import { QelSpinner } from '@/components/qel/QelSpinner';
import { alertFailedWrite } from '@/lib/errors/alerts';
import { useDebounce } from '@/lib/hooks/useDebounce';
import { useLoading } from '@/lib/hooks/useLoading';
import { useScreenRetry } from '@/lib/hooks/useScreenRetry';
import { useBottomInset } from '@/navigation/useBottomInset';
import { useNavigation } from '@/navigation/useNavigation';
import { LIST_COLUMN } from '@/theme/pageColumn';
import { useAccountSelectOptions, type AccountOption } from '../shared/useAccountSelectOptions';
import { AccountListItem } from './AccountListItem';

interface Props {
  accountId?: Maybe<string>;
  /** The screen closes once this has finished, and stays when it fails. */
  onSelect: (accountId: string) => unknown;
  accountFilters?: AccountFilters;
  /**
   * Receives the options that already match the search, not the full list, and what it returns is
   * shown as it is, so it may also reorder them.
   */
  accountFilterFunc?: (options: AccountOption[]) => AccountOption[];
  includeSyncDisabled?: boolean;
}

export function SelectAccountScreen(props: Props) {
  const { accountId, onSelect, accountFilters, accountFilterFunc, includeSyncDisabled } = props;
  const { goBack } = useNavigation();
  const paddingBottom = useBottomInset();
  const [search, setSearch] = useState('');
  // The input shows search at once, while the list is filtered by this delayed copy, so it isn't
  // filtered anew on every keystroke.
  const settledSearch = useDebounce(search, TYPEAHEAD_DEBOUNCE_TIME_MS);
  const { options, isLoadingInitialData, error, refetch } = useAccountSelectOptions({
    filters: accountFilters,
    includeSyncDisabled,
  });
  // An error takes over the screen only when there is nothing to show; if a later fetch fails, the
  // options already loaded stay usable.
  const { screenError } = useScreenRetry({ error: options.length === 0 && error, retryFn: refetch });

  const [isSelecting, select] = useLoading(async (id: string) => {
    try {
      // Awaiting lets onSelect be synchronous or return a promise. A throw or rejection skips
      // goBack and goes to the alert, so the user can choose again.
      await onSelect(id);
      goBack();
    } catch (failure) {
      alertFailedWrite(failure);
    }
  });

  const matches = options.filter(({ title }) => includesIgnoreCase(title, settledSearch));
  // An empty list means two things: a spinner during the first load, and "No accounts found" after
  // it. The sentence about the search is added only when something has been typed.
  const empty = isLoadingInitialData ? (
    <View className="items-center p-3xl">
      <QelSpinner />
    </View>
  ) : (
    <Empty
      icon="search"
      title="No accounts found"
      subtitle={search && `We couldn't find any accounts matching your search of "${search}".`}
    />
  );

  return (
    <ChooserPage
      title="Select an account"
      search={search}
      searchPlaceholder="Search"
      onChangeSearch={setSearch}
      screenError={screenError}
    >
      <FlatList
        data={accountFilterFunc?.(matches) ?? matches}
        keyExtractor={({ value }) => value}
        keyboardShouldPersistTaps="handled"
        initialNumToRender={15}
        contentContainerStyle={[LIST_COLUMN, { paddingBottom }]}
        ListEmptyComponent={empty}
        renderItem={({ item }) => (
          <AccountListItem
            title={item.title}
            subtitle={item.fields.type.display}
            logo={item.icon}
            isSelected={item.value === accountId}
            disabled={isSelecting}
            onPress={() => void select(item.value)}
          />
        )}
      />
    </ChooserPage>
  );
}
