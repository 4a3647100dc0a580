import { useState } from 'react';
import { ChooserRow } from '@/components/chooser/ChooserRow';
import { LoadingArea } from '@/components/kit/feedback/LoadingArea';
import { ListBand } from '@/components/kit/lists/ListBand';
import { SectionList } from '@/components/kit/lists/SectionList';
import { Icon } from '@/components/kit/media/Icon';
import { ChooserPage } from '@/components/pages/ChooserPage';
import { track } from '@/lib/analytics/analytics';
import { usePagedQuery } from '@/lib/graphQl/usePagedQuery';
import { useQuery } from '@/lib/graphQl/useQuery';
import { useDebounce } from '@/lib/hooks/useDebounce';
import {
  GET_HOUSEHOLD_MERCHANTS,
  GET_RECOMMENDED_MERCHANTS,
  GET_TRANSACTION_MERCHANT,
} from '@/screens/merchants/documents';
import { MerchantLogo } from '@/screens/merchants/MerchantLogo';
import { AnalyticsEventNames } from '@common/constants/analytics';
import { TYPEAHEAD_DEBOUNCE_TIME_MS } from '@common/constants/time';
import {
  MerchantOrdering,
  type Mobile_GetSelectMerchantScreenHouseholdMerchantsQuery as MerchantsPage,
} from '@common/generated/graphql';
import { getMerchantSections, type MerchantRow, type MerchantSection } from './merchantSections';
import { useRuleToast } from '../ruleOffers/useRuleToast';
import { useSaveTransactionChoice } from './useSaveTransactionChoice';

const PAGE_SIZE = 15;

const getMerchants = ({ merchants }: MerchantsPage) => merchants;

type Props = {
  transactionId: string;
  /** Without the offer to make a rule of the change. */
  disableRuleToast?: boolean;
};

/** Changes the merchant of one transaction. It is always set by name: the server finds or makes the merchant. */
export function SelectMerchantScreen({ transactionId, disableRuleToast }: Props) {
  const [typed, setTyped] = useState('');
  const search = useDebounce(typed.trim(), TYPEAHEAD_DEBOUNCE_TIME_MS);
  const { save, savingChoice } = useSaveTransactionChoice(transactionId);

  const ruleToast = useRuleToast();

  const details = useQuery(GET_TRANSACTION_MERCHANT, { variables: { transactionId } });
  const recommended = useQuery(GET_RECOMMENDED_MERCHANTS, { variables: { transactionId } });
  const household = usePagedQuery(GET_HOUSEHOLD_MERCHANTS, {
    variables: { search, orderBy: MerchantOrdering.TRANSACTION_COUNT },
    pageSize: PAGE_SIZE,
    getItems: getMerchants,
  });

  const transaction = details.data?.getTransaction;
  const statement = transaction?.dataProviderDescription;
  const recommendations = recommended.data?.recommendedMerchants ?? [];

  async function changeTo(name: string, event: string, source?: string) {
    if (savingChoice || !name) return;
    track(event, { transactionId, transactionDescription: statement, merchantName: name, source });
    if (!(await save({ name })) || disableRuleToast) return;
    ruleToast.open({
      currentTransactionName: transaction?.merchant.name ?? '',
      newTransactionName: name,
      onPress: ruleToast.close,
    });
  }

  function choose({ name, isHouseholdMerchant }: MerchantRow) {
    if (isHouseholdMerchant) return void changeTo(name, AnalyticsEventNames.ExistingMerchantSelected);
    const source = recommendations.find((recommendation) => recommendation.name === name)?.source;
    void changeTo(name, AnalyticsEventNames.RecommendedMerchantEnrichmentSelected, source);
  }

  function renderFooter() {
    if (household.isNetworkRequestInFlight || household.isLoadingNextPage) return <LoadingArea />;
    const canCreate = !!search && !household.items.some(({ name }) => name === search);
    return (
      <>
        {(household.error || household.nextPageError) && (
          <ChooserRow
            variant="action"
            title="Couldn't load your merchants. Try again"
            icon={<Icon name="refresh-cw" color="content.link" />}
            onPress={household.error ? household.refresh : household.fetchNextPage}
          />
        )}
        {canCreate && (
          <ChooserRow
            variant="action"
            title={`Create new merchant "${search}"`}
            icon={<Icon name="plus" color="content.link" />}
            onPress={() => void changeTo(typed.trim(), AnalyticsEventNames.CustomMerchantEnrichmentCreated)}
          />
        )}
      </>
    );
  }

  const sections = getMerchantSections({
    search,
    statement,
    currentName: transaction?.merchant.name,
    isStatementLoading: details.isLoadingInitialData,
    recommendations,
    areRecommendationsLoading: recommended.isLoadingInitialData,
    merchants: household.items,
    areMerchantsLoading: household.isNetworkRequestInFlight,
  });

  return (
    <ChooserPage
      title="Change Merchant"
      subject={transaction?.merchant.name || 'Transaction'}
      isSaving={!!savingChoice}
      search={typed}
      searchPlaceholder="Search or create merchant..."
      onChangeSearch={setTyped}
    >
      <SectionList<MerchantRow, MerchantSection>
        sections={sections}
        initialNumToRender={24}
        hasNextPage={household.hasNextPage && !household.nextPageError}
        onRequestNextPage={household.fetchNextPage}
        ListFooterComponent={renderFooter()}
        renderSectionHeader={({ section }) => <ListBand title={section.name} />}
        renderItem={({ item }) =>
          item.loading ? (
            <LoadingArea className="h-13 p-0" />
          ) : (
            <ChooserRow
              title={item.name}
              icon={item.logoUrl !== undefined && <MerchantLogo url={item.logoUrl} size={24} />}
              transactionCount={item.transactionCount}
              disabled={item.disabled}
              onPress={() => choose(item)}
            />
          )
        }
      />
    </ChooserPage>
  );
}
