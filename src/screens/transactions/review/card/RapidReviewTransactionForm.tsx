import { ScrollView } from 'react-native';
import { QelButton } from '@/components/qel/QelButton';
import { QelDynamicIcon } from '@/components/qel/QelIcon';
import { QelView } from '@/components/qel/QelView';
import { isRouteRegistered } from '@/navigation/routeRegistry';
import { useNavigation } from '@/navigation/useNavigation';
import { showAlert } from '@/platform/alert';
import { TransactionTagInput } from '@/screens/tags/TransactionTagInput';
import type {
  RapidReviewCategoryFieldsFragment,
  RapidReviewTransactionFormFieldsFragment,
} from '@common/generated/graphql';
import { CardCategory } from './CardCategory';
import { CardField } from './CardField';
import { CardBusinessField, CardOwnerField } from './CardOwnership';
import { CardSummary } from './CardSummary';
import { useRapidReviewEdits } from './useRapidReviewEdits';

const ACCOUNT_ROUTE = 'AccountDetailScreen';
const SPLIT_ROUTE = 'SplitTransactionScreen';

export type CardCallbacks = {
  onDelete: (transactionId: string) => void;
  onDidSplit: (transactionId: string) => void;
};

type Props = CardCallbacks & {
  transaction: RapidReviewTransactionFormFieldsFragment;
  recommendedCategories: readonly RapidReviewCategoryFieldsFragment[];
};

export function RapidReviewTransactionForm({ transaction, recommendedCategories, onDelete, onDidSplit }: Props) {
  const { id, account, merchant } = transaction;
  const { navigateToRouteName, showModalByName } = useNavigation();
  const { update, setTags, remove, isDeleting } = useRapidReviewEdits(transaction);

  const openAccount = () => navigateToRouteName(ACCOUNT_ROUTE, { accountId: account.id });
  const split = () => showModalByName(SPLIT_ROUTE, { transactionId: id, onSubmitSuccess: () => onDidSplit(id) });

  const askToDelete = () =>
    showAlert('Delete transaction?', `This transaction with ${merchant.name} will be deleted for good.`, [
      { text: 'Cancel', style: 'cancel' },
      { text: 'Delete', style: 'destructive', onPress: () => void remove().then((isGone) => isGone && onDelete(id)) },
    ]);

  return (
    // Sideways drags are the card's: a browser would otherwise take them for scrolling.
    <ScrollView className="web:touch-pan-y" contentContainerClassName="grow" alwaysBounceVertical={false}>
      <CardSummary transaction={transaction} />
      <CardCategory
        transactionId={id}
        category={transaction.category}
        recommended={recommendedCategories}
        onPressRecommended={(category) => update({ category: category.id, isRecommendedCategory: true }, { category })}
      />
      <CardField
        label="Account"
        value={account.displayName}
        onPress={isRouteRegistered(ACCOUNT_ROUTE) ? openAccount : undefined}
      />
      <CardOwnerField transaction={transaction} update={update} />
      <CardBusinessField transaction={transaction} update={update} />
      <TransactionTagInput selectedIds={transaction.tags.map((tag) => tag.id)} onChange={setTags} />
      {/* A part of a split is changed or removed in the split of its original. */}
      {!transaction.isSplitTransaction && (
        <QelView className="flex-row justify-center gap-xl p-xs">
          {!transaction.pending && isRouteRegistered(SPLIT_ROUTE) && (
            <QelButton variant="text" colorScheme="secondary" size="sm" icon={<QelDynamicIcon name="split" />} onPress={split}>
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
            onPress={askToDelete}
          >
            Delete
          </QelButton>
        </QelView>
      )}
    </ScrollView>
  );
}
