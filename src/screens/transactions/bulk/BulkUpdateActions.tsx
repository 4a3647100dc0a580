import { Keyboard } from 'react-native';
import { useFormContext } from '@/components/forms/FormContext';
import { ScreenFooter } from '@/components/kit/layout/ScreenFooter';
import { QelButton } from '@/components/qel/QelButton';
import { useLoading } from '@/lib/hooks/useLoading';
import { NavBar } from '@/navigation/bars/NavBar';
import { useNavigation } from '@/navigation/useNavigation';
import { useBusinessEntityOptions } from '@/screens/businessEntities/useBusinessEntityOptions';
import { useGetCategory } from '@/screens/categories/useGetCategory';
import { useHouseholdUsers } from '@/screens/household/useHouseholdUsers';
import { useTransactionTags } from '@/screens/tags/useTransactionTags';
import { countTransactions } from '@common/copy/transactions';
import { BulkDeleteConfirmationModalScreenRoute, BulkUpdateConfirmationModalScreenRoute } from '../routes';
import { transformValuesForSubmission, type BulkFormValues } from './bulkForm';
import { confirmationModalValuesAdapter, getTagLabels } from './bulkSummary';

type Props = {
  selectedCount: number;
  initialTagIds: readonly string[];
  onCancel: () => void;
  onDelete: () => Promise<void>;
};

/** The bulk form's top bar and footer. Both writes ask first. */
export function BulkUpdateActions({ selectedCount, initialTagIds, onCancel, onDelete }: Props) {
  const { showModal } = useNavigation();
  const { values, handleSubmit, isSubmitting } = useFormContext<BulkFormValues>();
  const [isDeleting, deleteAll] = useLoading(onDelete);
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
    <ScreenFooter innerClassName="flex-row items-center gap-default">
      <NavBar
        title={`Edit ${countTransactions(selectedCount)}`}
        left={{ icon: 'x', accessibilityLabel: 'Cancel', enabled: !isBusy, onPress: onCancel }}
      />
      <QelButton
        variant="danger"
        size="md"
        className="min-w-24"
        isLoading={isDeleting}
        disabled={isBusy}
        onPress={() => showModal(BulkDeleteConfirmationModalScreenRoute, { selectedCount, onConfirm: deleteAll })}
      >
        Delete
      </QelButton>
      <QelButton
        variant="primary"
        size="md"
        className="flex-1"
        isLoading={isSubmitting}
        disabled={isBusy || Object.keys(updates).length === 0}
        onPress={confirmUpdate}
      >
        Review changes
      </QelButton>
    </ScreenFooter>
  );
}
