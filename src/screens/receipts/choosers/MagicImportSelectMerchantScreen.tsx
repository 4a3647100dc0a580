/*
 * Offers the household's merchants with a search field, and a footer that can turn the searched
 * text into a new name. A row and the footer both end in choose, which hands back a plain name and
 * closes the screen, so no merchant is created here. Searching and paging come from
 * useMerchantSearch.
 */
import { ChooserRow } from '@/components/chooser/ChooserRow';
import { ListBand } from '@/components/kit/lists/ListBand';
import { SectionList } from '@/components/kit/lists/SectionList';
import { ChooserPage } from '@/components/pages/ChooserPage';
import { useNavigation } from '@/navigation/useNavigation';
import { MerchantLogo } from '@/screens/merchants/shared/MerchantLogo';
import { MerchantSearchFooter } from '@/screens/merchants/shared/MerchantSearchFooter';
import { useMerchantSearch } from '@/screens/merchants/shared/useMerchantSearch';
import { equalsIgnoreCase } from '@common/lib/strings';

type Props = { currentMerchantName: string; onSelect: (name: string) => void };

/** Chooses the merchant of a receipt by name, from the household's own or a new one. */
export function MagicImportSelectMerchantScreen({ currentMerchantName, onSelect }: Props) {
  const { goBack } = useNavigation();
  // The field shows typed, while the footer, the comparison and a new name all go by search.
  const { typed, setTyped, search, merchants } = useMerchantSearch();

  // A listed name and a new one are passed on alike, so the receiver can't tell them apart.
  function choose(name: string) {
    onSelect(name);
    goBack();
  }

  // With no merchants there is no section either, so the band doesn't stand over an empty list. A
  // failed page stops further paging, which would otherwise ask again at the end of the list. Case
  // is ignored when looking for a known name: a search for greenleaf market counts as known once
  // Greenleaf Market is among the items.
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
        ListFooterComponent={
          <MerchantSearchFooter
            search={search}
            merchants={merchants}
            isKnown={merchants.items.some(({ name }) => equalsIgnoreCase(name, search))}
            onCreate={() => choose(search)}
          />
        }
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
