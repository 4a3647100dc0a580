/*
 * Shows the cash flow of one merchant under a bar that carries its name, an edit button and a
 * filter button. Two sources feed it side by side: a small query for the name, and
 * useCashFlowDetail for the figures. The name query also decides whether the merchant exists, and
 * if it doesn't, the figures give way to an empty page.
 */
import { Empty } from '@/components/kit/feedback/Empty';
import { Screen } from '@/components/kit/layout/Screen';
import { useQuery } from '@/lib/graphQl/useQuery';
import { useScreenRetry } from '@/lib/hooks/useScreenRetry';
import { NavBar } from '@/navigation/bars/NavBar';
import { useNavigation } from '@/navigation/useNavigation';
import { useReloadOn } from '@/navigation/useReloadOn';
import { CashFlowDetailScreen } from '@/screens/reports/components/CashFlowDetailScreen';
import { useCashFlowDetail, type CashFlowDetailRouteProps } from '@/screens/reports/components/useCashFlowDetail';
import { GET_MERCHANT_NAME } from './documents';
import { EditMerchantScreenRoute } from './routes';

/** What a household spends at a merchant, or gets from it, by period. */
export function MerchantDetailContainer({ merchantId, ...props }: CashFlowDetailRouteProps & { merchantId: string }) {
  const { goBack, showModal } = useNavigation();
  // The subject is written after the spread props, so it holds whatever they contain.
  const { detail, filterButton } = useCashFlowDetail({ ...props, subject: { merchants: [merchantId] } });
  const { data, error, refetch } = useQuery(GET_MERCHANT_NAME, { variables: { merchantId } });
  const { screenError } = useScreenRetry({
    error: !data && error,
    // The error comes from the name query alone, but a retry loads the figures again as well.
    retryFn: () => Promise.all([refetch(), detail.onRefresh()]),
  });
  // Brings in the new name after the merchant was edited in the modal.
  useReloadOn(['merchants'], refetch);
  const merchant = data?.merchant;
  // Needs an answer without a merchant; while loading or after an error this stays false.
  const isMissing = !!data && !merchant;

  // Deleting closes the editor first and then runs afterDelete, which closes this screen too, as
  // its merchant is gone.
  const edit = () => showModal(EditMerchantScreenRoute, { merchantId, afterDelete: () => goBack() });

  return (
    <>
      <NavBar
        title={merchant?.name ?? (isMissing || screenError ? '' : 'Loading...')}
        right={!isMissing && [{ icon: 'edit', accessibilityLabel: 'Edit merchant', onPress: edit }, filterButton]}
      />
      <Screen screenError={screenError}>
        {isMissing ? (
          <Empty icon="search" title="Nothing found" subtitle="It may have been deleted." />
        ) : (
          <CashFlowDetailScreen {...detail} />
        )}
      </Screen>
    </>
  );
}
