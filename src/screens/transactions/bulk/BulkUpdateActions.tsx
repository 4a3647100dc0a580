import { Keyboard } from 'react-native';
import { useFormContext } from '@/components/forms/FormContext';
import { CloseBar } from '@/components/pages/CloseBar';
import { PageFooter } from '@/components/pages/PageBody';
import { QelButton } from '@/components/qel/QelButton';
import { useNavigation } from '@/navigation/useNavigation';
import { useBusinessEntityOptions } from '@/screens/businessEntities/useBusinessEntityOptions';
import { useGetCategory } from '@/screens/categories/useGetCategory';
import { useHouseholdUsers } from '@/screens/household/useHouseholdUsers';
import { useTransactionTags } from '@/screens/tags/useTransactionTags';
import { countTransactions } from '@common/copy/transactions';
import { BulkUpdateConfirmationModalScreenRoute } from '../routes';
import { transformValuesForSubmission, type BulkFormValues } from './bulkForm';
import { confirmationModalValuesAdapter, getTagLabels } from './bulkSummary';

type Props = {
  selectedCount: number;
  initialTagIds: readonly string[];
  isDeleting: boolean;
  onCancel: () => void;
};

/** The bulk form's top bar and footer. */
export function BulkUpdateActions({ selectedCount, initialTagIds, isDeleting, onCancel }: Props) {
  const { showModal } = useNavigation();
  const { values, handleSubmit, isSubmitting } = useFormContext<BulkFormValues>();
  const { category } = useGetCategory(values.categoryId);
  const [{ users: members }] = useHouseholdUsers();
  const { options: businesses } = useBusinessEntityOptions();
  const { tags } = useTransactionTags();

  const updates = transformValuesForSubmission(values, initialTagIds);
  const isBusy = isSubmitting || isDeleting;

  function confirmUpdate() {
    Keyboard.dismiss();
    const businessName = businesses.find(({ value }) => value === updates.businessEntityId)?.label;
    showModal(BulkUpdateConfirmationModalScreenRoute, {
      count: selectedCount,
      data: confirmationModalValuesAdapter(updates, { category, members, businessName }),
      tags: getTagLabels(tags, initialTagIds, updates.tags),
      onPressApply: handleSubmit,
    });
  }

  return (
    <PageFooter>
      <CloseBar title={`Edit ${countTransactions(selectedCount)}`} isBusy={isBusy} onClose={onCancel} />
      <QelButton
        variant="primary"
        size="lg"
        isLoading={isSubmitting}
        disabled={isBusy || Object.keys(updates).length === 0}
        onPress={confirmUpdate}
      >
        Review changes
      </QelButton>
    </PageFooter>
  );
}
