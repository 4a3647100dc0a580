/*
 * Lets the user pick a category for one transaction, saves it, and may then offer to make a rule
 * of the change. The chooser draws the list and reports a pick, while the two queries here supply
 * the present category and the recommendations. A pick is tracked before it is saved, and the rule
 * offer and the review request follow only a successful save.
 */
import { track } from '@/lib/analytics/analytics';
import { gql } from '@/lib/graphQl/gql';
import { useQuery } from '@/lib/graphQl/useQuery';
import { RequestReviewTrigger, useRequestReviewIfAppropriate } from '@/screens/appReview/useRequestReviewIfAppropriate';
import { CategoryChooser } from '@/screens/categories/shared/CategoryChooser';
import type { CategoryRow } from '@/screens/categories/shared/categorySections';
import { AnalyticsEventNames } from '@common/constants/analytics';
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
  const { save, savingChoice } = useSaveTransactionChoice(transactionId);
  const ruleToast = useRuleToast();
  const requestReview = useRequestReviewIfAppropriate(RequestReviewTrigger.CategorizeTransaction);

  // Serves both queries, although one declares the id as `UUID!` and the other as `ID!`.
  const variables = { transactionId };
  const transaction = useQuery(GET_TRANSACTION_SUMMARY, { variables }).data?.getTransaction;
  // Until the answer arrives this is empty, so a category picked that early counts as not
  // recommended.
  const recommendations = useQuery(GET_RECOMMENDED_CATEGORIES, { variables }).data?.recommendedCategories ?? [];

  // The old category and the provider's description are undefined if the summary hasn't loaded;
  // the event is sent all the same.
  const trackCategory = (event: string, categoryName: string) =>
    track(event, {
      transactionId,
      categoryName,
      transactionProviderDescription: transaction?.dataProviderDescription,
      oldCategoryName: transaction?.category.name,
    });

  async function choose({ id, name }: CategoryRow) {
    // One save at a time: a pick made while another is being saved is dropped.
    if (savingChoice) return;
    // Compared by id, so a recommended category counts as such wherever in the chooser it was
    // picked. The result selects the event and is also sent with the save.
    const isRecommendedCategory = recommendations.some(({ category }) => category.id === id);
    const { RecommendedCategorySelected, NonRecommendedCategorySelected } = AnalyticsEventNames;
    trackCategory(isRecommendedCategory ? RecommendedCategorySelected : NonRecommendedCategorySelected, name);
    // A falsy result means that nothing was saved, so there is no change to make a rule of.
    if (!(await save({ category: id, isRecommendedCategory }))) return;
    if (!disableRuleToast) {
      const currentTransactionName = transaction?.merchant.name ?? '';
      ruleToast.open({ currentTransactionName, newTransactionCategory: id, onPress: ruleToast.close });
    }
    // Not awaited, and asked for even when the rule offer is disabled.
    void requestReview();
  }

  return (
    <CategoryChooser
      title="Change Category"
      subject={transaction?.merchant.name || 'Transaction'}
      currentCategoryId={transaction?.category.id}
      savingCategoryId={savingChoice?.category}
      recommendations={recommendations}
      onChoose={(category) => void choose(category)}
      onCreated={(name) => trackCategory(AnalyticsEventNames.CategoryCreatedWhileSelecting, name)}
    />
  );
}
