/*
 * Lets the user change a transaction's merchant to its original statement text, a recommended
 * name, one of the household's merchants or a newly typed name. Three sources load independently
 * and are merged into sections on each render. Every way of choosing ends in `changeTo`, which
 * tracks the choice, saves it and then may offer a rule. The search text narrows the list and also
 * feeds the footer that creates a merchant.
 */
import { ChooserRow } from '@/components/chooser/ChooserRow';
import { LoadingArea } from '@/components/kit/feedback/LoadingArea';
import { ListBand } from '@/components/kit/lists/ListBand';
import { SectionList } from '@/components/kit/lists/SectionList';
import { ChooserPage } from '@/components/pages/ChooserPage';
import { track } from '@/lib/analytics/analytics';
import { useQuery } from '@/lib/graphQl/useQuery';
import { GET_RECOMMENDED_MERCHANTS, GET_TRANSACTION_MERCHANT } from '@/screens/merchants/shared/documents';
import { MerchantLogo } from '@/screens/merchants/shared/MerchantLogo';
import { MerchantSearchFooter } from '@/screens/merchants/shared/MerchantSearchFooter';
import { useMerchantSearch } from '@/screens/merchants/shared/useMerchantSearch';
import { AnalyticsEventNames } from '@common/constants/analytics';
import { getMerchantSections, type MerchantRow, type MerchantSection } from './merchantSections';
import { useRuleToast } from '../ruleOffers/useRuleToast';
import { useSaveTransactionChoice } from './useSaveTransactionChoice';

type Props = {
  transactionId: string;
  /** Without the offer to make a rule of the change. */
  disableRuleToast?: boolean;
};

/** Changes the merchant of one transaction. It is always set by name: the server finds or makes the merchant. */
export function SelectMerchantScreen({ transactionId, disableRuleToast }: Props) {
  const { typed, setTyped, search, merchants } = useMerchantSearch();
  const { save, savingChoice } = useSaveTransactionChoice(transactionId);

  const ruleToast = useRuleToast();

  const details = useQuery(GET_TRANSACTION_MERCHANT, { variables: { transactionId } });
  const recommended = useQuery(GET_RECOMMENDED_MERCHANTS, { variables: { transactionId } });

  const transaction = details.data?.getTransaction;
  const statement = transaction?.dataProviderDescription;
  const recommendations = recommended.data?.recommendedMerchants ?? [];

  // `source` tells where a recommendation came from, and is left undefined for household merchants
  // and typed names.
  async function changeTo(name: string, event: string, source?: string) {
    // The name can be empty when it comes from the footer, which passes the trimmed text: three
    // spaces become nothing and are not sent.
    if (savingChoice || !name) return;
    track(event, { transactionId, transactionDescription: statement, merchantName: name, source });
    // The save must stay on the left of the `||`, since `disableRuleToast` drops just the offer
    // and not the change.
    if (!(await save({ name })) || disableRuleToast) return;
    // `transaction` is the one from the render in which the user chose, so its merchant is still
    // the old name after the save.
    ruleToast.open({
      currentTransactionName: transaction?.merchant.name ?? '',
      newTransactionName: name,
      onPress: ruleToast.close,
    });
  }

  // The statement's row isn't a household merchant, so it is tracked with the same event as a
  // recommendation.
  function choose({ name, isHouseholdMerchant }: MerchantRow) {
    if (isHouseholdMerchant) return void changeTo(name, AnalyticsEventNames.ExistingMerchantSelected);
    // Searches the full list and not the rows shown. If the statement "WREN 042" is also
    // recommended, its own recommended row is left out, yet pressing the statement still finds the
    // source.
    const source = recommendations.find((recommendation) => recommendation.name === name)?.source;
    void changeTo(name, AnalyticsEventNames.RecommendedMerchantEnrichmentSelected, source);
  }

  // The merchants' flag covers any request in flight, while the other two cover just the first
  // load. So the household heading can show during a search request that has no rows yet.
  const sections = getMerchantSections({
    search,
    statement,
    currentName: transaction?.merchant.name,
    isStatementLoading: details.isLoadingInitialData,
    recommendations,
    areRecommendationsLoading: recommended.isLoadingInitialData,
    merchants: merchants.items,
    areMerchantsLoading: merchants.isNetworkRequestInFlight,
  });

  // The list stops asking for pages once one has failed; otherwise reaching its end could repeat
  // the failing request. `isSaving` comes from the same `savingChoice` that makes `changeTo`
  // ignore further choices.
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
        hasNextPage={merchants.hasNextPage && !merchants.nextPageError}
        onRequestNextPage={merchants.fetchNextPage}
        ListFooterComponent={
          <MerchantSearchFooter
            search={search}
            merchants={merchants}
            isKnown={merchants.items.some(({ name }) => name === search)}
            onCreate={() => void changeTo(typed.trim(), AnalyticsEventNames.CustomMerchantEnrichmentCreated)}
          />
        }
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
