/*
 * Lists the splits of a transaction or a rule as rows that can be pressed to edit or swiped to
 * delete. Adding and editing open the same modal, which answers through the callbacks it is given.
 * Those callbacks come from the split form's hook and change the form, whose new values then come
 * back as `splits`.
 */
import { View } from 'react-native';
import { RowGroup } from '@/components/forms/RowGroup';
import { DefaultButton } from '@/components/kit/buttons/DefaultButton';
import { LoadingArea } from '@/components/kit/feedback/LoadingArea';
import { SwipeToDeleteRow } from '@/components/kit/lists/SwipeToDeleteRow';
import { useNavigation } from '@/navigation/useNavigation';
import { useGetCategory } from '@/screens/categories/shared/useGetCategory';
import { MerchantLogo } from '@/screens/merchants/shared/MerchantLogo';
import { SplitAmountType } from '@common/generated/graphql';
import { getIsSplitByPercentage, roundSplitAmount } from '@common/lib/splitMath';
import { TransactionWithDetails } from './Transaction';
import type { SplitOriginal } from '../goals/SplitGoalField';
import { AddTransactionSplitScreenRoute } from '../routes';
import { SplitDetails } from '../split/SplitDetails';
import type { Split } from '../split/splitValues';
import type { SplitOperations } from './useSplitTransactionForm';

/**
 * `removeAllSplits` is left out because the list has no use for it.
 */
type Props = Omit<SplitOperations, 'removeAllSplits'> & {
  amountType?: SplitAmountType;
  isRuleSplit?: boolean;
  /**
   * Every row shows this one logo, also where a split has a merchant name of its own.
   */
  merchantLogoUrl?: string | null;
  /** The parent transaction's merchant, category, owner, business, tags and goal link. A rule has none. */
  parentValues?: Split;
  original?: SplitOriginal;
  /** What every new split starts from, over the parent's values. */
  initialSplitData?: Split;
};

export function SplitTransactionFormList(props: Props) {
  const { splits, addSplit, adjustSplit, removeSplit, amountLeftToSplit, merchantLogoUrl, parentValues, original } =
    props;
  // In percentage mode the amounts are fractions of 1, as the row expects: 0.57 reads 57%.
  const { amountType = SplitAmountType.ABSOLUTE, isRuleSplit = false, initialSplitData } = props;
  const { showModal } = useNavigation();
  const { isLoadingInitialData } = useGetCategory();

  // The later spread wins, so a field in `initialSplitData` replaces the parent's. An edited split
  // gets the parent's values alone.
  const add = () =>
    showModal(AddTransactionSplitScreenRoute, {
      amountType,
      isRuleSplit,
      amountLeftToSplit,
      parentValues: { ...parentValues, ...initialSplitData },
      original,
      onSave: addSplit,
    });

  // With 12.9 left and 30.1 in this split, the modal may use up to 43. The sum is rounded because
  // floating point adds noise: 0.1 + 0.2 gives 0.30000000000000004. `adjustSplit` and
  // `removeSplit` take the index first and return the callback for that split.
  const edit = (split: Split, index: number) =>
    showModal(AddTransactionSplitScreenRoute, {
      amountType,
      isRuleSplit,
      // The split's own amount is free for it too.
      amountLeftToSplit: roundSplitAmount(amountLeftToSplit + (split.amount ?? 0)),
      parentValues,
      original,
      editData: split,
      onSave: adjustSplit(index),
      onDelete: removeSplit(index),
    });

  // Until the categories have first loaded, the "Add split" button is held back along with the
  // rows. The hooks stand above this return, as their order must be the same in each render.
  if (isLoadingInitialData) return <LoadingArea />;
  // An unnamed split is "Original merchant" in its row, but "split 2" at index 1 for the delete
  // action, which tells several unnamed ones apart.
  return (
    <RowGroup isList title="Splits">
      {splits.map((split, index) => (
        // Keyed by content too, so that the next row doesn't inherit the open swipe of a deleted one.
        <View key={`${index}-${JSON.stringify(split)}`} className="border-b border-divider-primary">
          <SwipeToDeleteRow name={split.merchantName || `split ${index + 1}`} onDelete={removeSplit(index)}>
            <TransactionWithDetails
              name={split.merchantName || 'Original merchant'}
              amount={split.amount ?? 0}
              icon={<MerchantLogo url={merchantLogoUrl} size={20} />}
              isPercentage={getIsSplitByPercentage(amountType)}
              enableCreditFormatting={false}
              transactionDetails={<SplitDetails split={split} isRuleSplit={isRuleSplit} />}
              onPress={() => edit(split, index)}
            />
          </SwipeToDeleteRow>
        </View>
      ))}
      <View className="p-default">
        <DefaultButton size="small" leftIcon="plus-circle" onPress={add}>
          Add split
        </DefaultButton>
      </View>
    </RowGroup>
  );
}
