/*
 * Draws the editable body of one review card. The transaction comes in as a prop and no copy is
 * kept here, so what the card shows follows the data it is given. Edits go through the two
 * functions of `useRapidReviewEdits`, whose mutations ask for the same fields that the card is
 * drawn from. Deleting and splitting are different: they end in the caller's callbacks, because
 * they concern the whole stack and not one field.
 */
import { ScrollView } from 'react-native';
import { QelButton } from '@/components/qel/QelButton';
import { QelDynamicIcon } from '@/components/qel/QelIcon';
import { QelView } from '@/components/qel/QelView';
import { useNavigation } from '@/navigation/useNavigation';
import { AccountDetailScreenRoute } from '@/screens/accounts/routes';
import { useSavingsGoalsFeatureStatus } from '@/screens/savingsGoals/shared/useSavingsGoalsFeatureStatus';
import { TransactionTagInput } from '@/screens/tags/TransactionTagInput';
import type {
  RapidReviewCategoryFieldsFragment,
  RapidReviewTransactionFormFieldsFragment,
} from '@common/generated/graphql';
import { useDeleteTransaction } from '../../detail/useDeleteTransaction';
import { RapidReviewTransactionGoalField } from '../../goals/RapidReviewTransactionGoalField';
import { RapidReviewTransactionSpendFromGoalField } from '../../goals/RapidReviewTransactionSpendFromGoalField';
import { SplitTransactionScreenRoute } from '../../routes';
import { CardCategory } from './CardCategory';
import { CardField } from './CardField';
import { CardBusinessField, CardOwnerField } from './CardOwnership';
import { CardSummary } from './CardSummary';
import { useRapidReviewEdits } from './useRapidReviewEdits';

/**
 * The callbacks take the id as an argument, so one pair of functions can serve every card and
 * needn't be made anew for each.
 */
export type CardCallbacks = {
  onDelete: (transactionId: string) => void;
  /**
   * Reached through the split modal's `onSubmitSuccess`, so merely opening the modal doesn't call
   * it.
   */
  onDidSplit: (transactionId: string) => void;
};

type Props = CardCallbacks & {
  transaction: RapidReviewTransactionFormFieldsFragment;
  recommendedCategories: readonly RapidReviewCategoryFieldsFragment[];
};

/**
 * Which buttons show depends on the transaction: a pending one that isn't part of a split gets
 * Delete but no Split, a settled one gets both, and a part of a split gets neither.
 */
export function RapidReviewTransactionForm({ transaction, recommendedCategories, onDelete, onDidSplit }: Props) {
  const { id, account } = transaction;
  const { push, showModal } = useNavigation();
  // The two goal flags are tested separately below, so a card can show either goal field, both or
  // none.
  const { isOn, hasEarlierGoals, isTransactionLinkingEnabled } = useSavingsGoalsFeatureStatus();
  // `update` wants each change twice: as the ids to send, and as the objects the card draws. A tap
  // on a recommended category sends `category.id` but expects the whole category, and clearing the
  // goal expects `goal: null`.
  const { update, setTags } = useRapidReviewEdits(transaction);
  // `isDeleting` both shows progress and disables the button, so a second press can't ask for the
  // same deletion again.
  const { isDeleting, confirmDeletion } = useDeleteTransaction(transaction, () => onDelete(id));

  const openAccount = () => push(AccountDetailScreenRoute, { accountId: account.id });
  // The id goes along twice: as the modal's parameter, and inside the callback, so that the caller
  // learns which card was split.
  const split = () =>
    showModal(SplitTransactionScreenRoute, { transactionId: id, onSubmitSuccess: () => onDidSplit(id) });

  return (
    // Sideways drags are the card's: a browser would otherwise take them for scrolling.
    // The margin keeps blank the strip that shows of a card behind.
    <ScrollView className="mb-default web:touch-pan-y" contentContainerClassName="grow" alwaysBounceVertical={false}>
      <CardSummary transaction={transaction} />
      <CardCategory
        transactionId={id}
        category={transaction.category}
        recommended={recommendedCategories}
        onPressRecommended={(category) => update({ category: category.id, isRecommendedCategory: true }, { category })}
      />
      <CardField label="Account" value={account.displayName} onPress={openAccount} />
      {isOn && (
        <RapidReviewTransactionSpendFromGoalField
          transactionId={id}
          transactionAccount={account}
          categoryGroupType={transaction.category.group.type}
          amount={transaction.amount}
          isTransactionLinkingEnabled={isTransactionLinkingEnabled}
          savingsGoalId={transaction.savingsGoalEvent?.goal.id}
          savingsGoalAccountId={transaction.savingsGoalEvent?.account?.id}
        />
      )}
      {hasEarlierGoals && (
        <RapidReviewTransactionGoalField
          account={account}
          goalId={transaction.goal?.id}
          onChange={(goalId) => void update({ goalId }, { goal: goalId ? { __typename: 'GoalV2', id: goalId } : null })}
        />
      )}
      <CardOwnerField transaction={transaction} update={update} />
      <CardBusinessField transaction={transaction} update={update} />
      <TransactionTagInput
        className="min-h-14 px-default"
        selectedIds={transaction.tags.map((tag) => tag.id)}
        onChange={setTags}
      />
      {/* A part of a split is changed or removed in the split of its original. */}
      {!transaction.isSplitTransaction && (
        <QelView className="flex-row justify-center gap-xl px-xs pt-default">
          {!transaction.pending && (
            <QelButton
              variant="text"
              colorScheme="secondary"
              size="sm"
              icon={<QelDynamicIcon name="split" />}
              onPress={split}
            >
              Split
            </QelButton>
          )}
          <QelButton
            variant="text"
            colorScheme="secondary"
            size="sm"
            icon={<QelDynamicIcon name="trash-2" />}
            isLoading={isDeleting}
            disabled={isDeleting}
            onPress={confirmDeletion}
          >
            Delete
          </QelButton>
        </QelView>
      )}
    </ScrollView>
  );
}
