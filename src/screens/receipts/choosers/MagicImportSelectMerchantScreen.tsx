import { useState } from 'react';
import { ChooserRow } from '@/components/chooser/ChooserRow';
import { LoadingArea } from '@/components/kit/feedback/LoadingArea';
import { ListBand } from '@/components/kit/lists/ListBand';
import { SectionList } from '@/components/kit/lists/SectionList';
import { Icon } from '@/components/kit/media/Icon';
import { ChooserPage } from '@/components/pages/ChooserPage';
import { usePagedQuery } from '@/lib/graphQl/usePagedQuery';
import { useDebounce } from '@/lib/hooks/useDebounce';
import { useNavigation } from '@/navigation/useNavigation';
import { GET_HOUSEHOLD_MERCHANTS } from '@/screens/merchants/documents';
import { MerchantLogo } from '@/screens/merchants/MerchantLogo';
import { TYPEAHEAD_DEBOUNCE_TIME_MS } from '@common/constants/time';
import {
  MerchantOrdering,
  type Mobile_GetSelectMerchantScreenHouseholdMerchantsQuery as MerchantsPage,
} from '@common/generated/graphql';

const PAGE_SIZE = 20;

const getMerchants = ({ merchants }: MerchantsPage) => merchants;

type Props = { currentMerchantName: string; onSelect: (name: string) => void };

/** Chooses the merchant of a receipt by name, from the household's own or a new one. */
export function MagicImportSelectMerchantScreen({ currentMerchantName, onSelect }: Props) {
  const { goBack } = useNavigation();
  const [typed, setTyped] = useState('');
  const search = useDebounce(typed.trim(), TYPEAHEAD_DEBOUNCE_TIME_MS);
  const merchants = usePagedQuery(GET_HOUSEHOLD_MERCHANTS, {
    variables: { search, orderBy: MerchantOrdering.TRANSACTION_COUNT },
    pageSize: PAGE_SIZE,
    getItems: getMerchants,
  });

  function choose(name: string) {
    onSelect(name);
    goBack();
  }

  function renderFooter() {
    if (merchants.isNetworkRequestInFlight || merchants.isLoadingNextPage) return <LoadingArea />;
    const isKnown = merchants.items.some(({ name }) => name.toLowerCase() === search.toLowerCase());
    return (
      <>
        {(merchants.error || merchants.nextPageError) && (
          <ChooserRow
            variant="action"
            title="Couldn't load your merchants. Try again"
            icon={<Icon name="refresh-cw" color="content.link" />}
            onPress={merchants.error ? merchants.refresh : merchants.fetchNextPage}
          />
        )}
        {!!search && !isKnown && (
          <ChooserRow
            variant="action"
            title={`Create new merchant "${search}"`}
            icon={<Icon name="plus" color="content.link" />}
            onPress={() => choose(search)}
          />
        )}
      </>
    );
  }

  return (
    <ChooserPage
      title="Change merchant"
      subject={currentMerchantName || 'Receipt'}
      search={typed}
      searchPlaceholder="Search or create merchant..."
      onChangeSearch={setTyped}
    >
      <SectionList
        sections={merchants.items.length > 0 ? [{ key: 'household', data: merchants.items }] : []}
        keyExtractor={({ id }) => id}
        initialNumToRender={24}
        hasNextPage={merchants.hasNextPage && !merchants.nextPageError}
        onRequestNextPage={merchants.fetchNextPage}
        ListFooterComponent={renderFooter()}
        renderSectionHeader={() => <ListBand title="Your merchants" />}
        renderItem={({ item: { name, logoUrl, transactionCount } }) => (
          <ChooserRow
            title={name}
            icon={<MerchantLogo url={logoUrl} size={24} />}
            transactionCount={transactionCount}
            variant={name === currentMerchantName ? 'current' : 'default'}
            onPress={() => choose(name)}
          />
        )}
      />
    </ChooserPage>
  );
}
