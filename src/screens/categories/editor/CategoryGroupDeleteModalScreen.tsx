/*
 * Confirms the deletion of a category group and asks for a new home for its categories. The group
 * comes from the caller, while the groups to choose from come from the loaded categories. An empty
 * group needs a mere confirmation; otherwise the button waits for a target. After the write, the
 * caller is told and the sheet is dismissed, in this order, and a failure leaves it open with the
 * choice intact.
 */
import { useState } from 'react';
import { InputRow } from '@/components/forms/InputRow';
import { QelText } from '@/components/qel/QelText';
import { QelView } from '@/components/qel/QelView';
import { alertFailedWrite } from '@/lib/errors/alerts';
import { useWrite } from '@/lib/graphQl/useWrite';
import { useLoading } from '@/lib/hooks/useLoading';
import { useNavigation } from '@/navigation/useNavigation';
import { evictCategoryLists } from '../shared/evictCategoryLists';
import { useCategories, type CategoryGroup } from '../shared/useCategories';
import { cn } from '@/theme/classNames';
import { TRY_LATER } from '@common/copy/general';
import { Common_DeleteCategoryGroupDocument } from '@common/generated/graphql';
import { pluralize } from '@common/lib/pluralize';
import { DeletionSheet } from './DeletionSheet';

interface Props {
  /**
   * Handed over whole, so there is no loading state here and the sheet can show its question at
   * once. `categories` has to be filled in, as its length decides whether a target is required.
   */
  categoryGroup: Pick<CategoryGroup, 'id' | 'name' | 'type' | 'categories'>;
  /** Called before the sheet closes. */
  afterDelete?: () => void;
}

/** Deletes a group and moves its categories to another one of its type. */
export function CategoryGroupDeleteModalScreen({ categoryGroup, afterDelete }: Props) {
  const { id, name, type, categories } = categoryGroup;
  const { dismissModal } = useNavigation();
  const { categoryGroups } = useCategories();
  // Undefined until a group is picked. The picker gets an empty string in its place and so shows
  // its placeholder.
  const [targetId, setTargetId] = useState<string>();
  const hasCategories = categories.length > 0;

  const deleteGroup = useWrite(Common_DeleteCategoryGroupDocument, { update: evictCategoryLists });
  const [isDeleting, confirm] = useLoading(async () => {
    try {
      // For an empty group there is no picker, so `targetId` is still undefined and no target is
      // sent.
      await deleteGroup({ id, moveToGroupId: targetId });
      // Part of the try, so it runs only once the write has succeeded.
      afterDelete?.();
      dismissModal();
    } catch (failure) {
      alertFailedWrite(failure, TRY_LATER);
    }
  });

  const count = pluralize('category', categories.length, { inclusive: true });
  // The wording follows the number: one category is asked about as "it", three as "them". With
  // none, the question names the group instead.
  const question = hasCategories
    ? `There ${pluralize('is', categories.length)} ${count} nested in this group. Before you delete it, where should we move ${categories.length === 1 ? 'it' : 'them'} to?`
    : `Are you sure you want to delete ${name}?`;
  // The picker offers groups of the same type, without the one that is being deleted. Categories
  // therefore keep their type when they move, and can't be sent to the group that goes.
  return (
    <DeletionSheet
      what="group"
      action="Delete"
      isReady={!hasCategories || !!targetId}
      isDeleting={isDeleting}
      onConfirm={confirm}
    >
      <QelView className={cn('p-xl', hasCategories && 'border-b border-divider-primary')}>
        <QelText>{question}</QelText>
      </QelView>
      {hasCategories && (
        <InputRow.Picker
          title={`Move ${pluralize('category', categories.length)} to`}
          placeholder="Select a group..."
          options={categoryGroups
            .filter((group) => group.type === type && group.id !== id)
            .map((group) => ({ value: group.id, label: group.name }))}
          value={targetId ?? ''}
          alwaysShowChevron
          disabled={isDeleting}
          onChange={(groupId) => setTargetId(String(groupId))}
        />
      )}
    </DeletionSheet>
  );
}
