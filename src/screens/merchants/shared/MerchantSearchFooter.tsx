import { ChooserRow } from '@/components/chooser/ChooserRow';
import { LoadingArea } from '@/components/kit/feedback/LoadingArea';
import { Icon } from '@/components/kit/media/Icon';
import type { useMerchantSearch } from './useMerchantSearch';

interface Props extends Pick<ReturnType<typeof useMerchantSearch>, 'search' | 'merchants'> {
  /** Whether the name that was searched for belongs to one of the merchants. */
  isKnown: boolean;
  onCreate: () => void;
}

/** Under the merchants found: what is loading, what failed, and the offer to make a new one. */
export function MerchantSearchFooter({ search, merchants, isKnown, onCreate }: Props) {
  if (merchants.isNetworkRequestInFlight || merchants.isLoadingNextPage) return <LoadingArea />;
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
          onPress={onCreate}
        />
      )}
    </>
  );
}
