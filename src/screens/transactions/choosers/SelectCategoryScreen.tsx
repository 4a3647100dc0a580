import { useState } from 'react';
import { ChooserRow } from '@/components/chooser/ChooserRow';
import { ErrorScreen } from '@/components/kit/feedback/ErrorScreen';
import { LoadingArea } from '@/components/kit/feedback/LoadingArea';
import { ListBand } from '@/components/kit/lists/ListBand';
import { SectionList } from '@/components/kit/lists/SectionList';
import { Icon } from '@/components/kit/media/Icon';
import { ChooserPage } from '@/components/pages/ChooserPage';
import { track } from '@/lib/analytics/analytics';
import { gql } from '@/lib/graphQl/gql';
import { useQuery } from '@/lib/graphQl/useQuery';
import { useNavigation } from '@/navigation/useNavigation';
import { useReloadOn } from '@/navigation/useReloadOn';
import { RequestReviewTrigger, useRequestReviewIfAppropriate } from '@/screens/appReview/useRequestReviewIfAppropriate';
import {
  getTransactionCategorySections,
  type CategoryRow,
  type CategorySection,
} from '@/screens/categories/categorySections';
import { GET_CATEGORY_GROUPS_WITH_CATEGORIES } from '@/screens/categories/documents';
import { EmptyCategorySearch } from '@/screens/categories/EmptyCategorySearch';
import { AnalyticsEventNames } from '@common/constants/analytics';
import { CategoryGroupType } from '@common/generated/graphql';
import { useRuleToast } from '../ruleOffers/useRuleToast';
import { useSaveTransactionChoice } from './useSaveTransactionChoice';

export const GET_TRANSACTION_SUMMARY = gql(`
  query Mobile_GetSelectCategoryScreen($transactionId: UUID!) {
    getTransaction(id: $transactionId) {
      id
      dataProviderDescription
      merchant {
        id
        name
      }
      category {
        id
        name
      }
    }
  }
`);

export const GET_RECOMMENDED_CATEGORIES = gql(`
  query Mobile_CategoryRecommendationForTransaction($transactionId: ID!) {
    recommendedCategories(id: $transactionId) {
      occurrences
      category {
        id
        name
        order
        icon
      }
    }
  }
`);

type Props = {
  transactionId: string;
  /** Without the offer to make a rule of the change. */
  disableRuleToast?: boolean;
};

/** Changes the category of one transaction. */
export function SelectCategoryScreen({ transactionId, disableRuleToast }: Props) {
  const { showModalByName } = useNavigation();
  const [search, setSearch] = useState('');
  const { save, savingChoice } = useSaveTransactionChoice(transactionId);
  const ruleToast = useRuleToast();
  const requestReview = useRequestReviewIfAppropriate(RequestReviewTrigger.CategorizeTransaction);

  const variables = { transactionId };
  const transaction = useQuery(GET_TRANSACTION_SUMMARY, { variables }).data?.getTransaction;
  const recommendations = useQuery(GET_RECOMMENDED_CATEGORIES, { variables }).data?.recommendedCategories ?? [];
  const groups = useQuery(GET_CATEGORY_GROUPS_WITH_CATEGORIES);
  const reloadGroups = () => groups.refetch();
  useReloadOn(['categories'], reloadGroups);

  const trackCategory = (event: string, categoryName: string) =>
    track(event, {
      transactionId,
      categoryName,
      transactionProviderDescription: transaction?.dataProviderDescription,
      oldCategoryName: transaction?.category.name,
    });

  async function choose({ id, name }: CategoryRow) {
    if (savingChoice) return;
    const isRecommendedCategory = recommendations.some(({ category }) => category.id === id);
    const { RecommendedCategorySelected, NonRecommendedCategorySelected } = AnalyticsEventNames;
    trackCategory(isRecommendedCategory ? RecommendedCategorySelected : NonRecommendedCategorySelected, name);
    if (!(await save({ category: id, isRecommendedCategory }))) return;
    if (!disableRuleToast) {
      const currentTransactionName = transaction?.merchant.name ?? '';
      ruleToast.open({ currentTransactionName, newTransactionCategory: id, onPress: ruleToast.close });
    }
    void requestReview();
  }

  const currentGroup = groups.data?.categoryGroups.find(({ categories }) =>
    categories.some(({ id }) => id === transaction?.category.id),
  );
  const addCategory = () =>
    showModalByName('AddEditCategoryScreen', {
      initialValues: { name: search, type: currentGroup?.type ?? CategoryGroupType.EXPENSE },
      afterSubmit: (result?: { newCategoryName?: string }) => {
        if (!result?.newCategoryName) return;
        void reloadGroups();
        trackCategory(AnalyticsEventNames.CategoryCreatedWhileSelecting, result.newCategoryName);
      },
    });

  const sections = getTransactionCategorySections(groups.data?.categoryGroups ?? [], recommendations, search);

  function renderFooter() {
    if (groups.isLoadingInitialData) return <LoadingArea />;
    if (!groups.data) return <ErrorScreen screenError={{ onRetry: reloadGroups }} />;
    return sections.length === 0 ? <EmptyCategorySearch search={search} /> : undefined;
  }

  return (
    <ChooserPage
      title="Change Category"
      subject={transaction?.merchant.name || 'Transaction'}
      search={search}
      searchPlaceholder="Search"
      onChangeSearch={setSearch}
    >
      <SectionList<CategoryRow, CategorySection>
        sections={sections}
        keyExtractor={({ id }) => id}
        initialNumToRender={24}
        ListHeaderComponent={
          <ChooserRow
            variant="action"
            title="New Category"
            icon={<Icon name="plus" color="content.link" />}
            onPress={addCategory}
          />
        }
        ListFooterComponent={renderFooter()}
        renderSectionHeader={({ section }) => <ListBand title={section.name} />}
        renderItem={({ item }) => (
          <ChooserRow
            title={item.name}
            icon={item.icon}
            transactionCount={item.occurrences}
            variant={item.id === transaction?.category.id ? 'current' : 'default'}
            isSaving={item.id === savingChoice?.category}
            onPress={() => choose(item)}
          />
        )}
      />
    </ChooserPage>
  );
}
