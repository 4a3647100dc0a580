/*
 * Adds a category group, or edits the one whose id is given. The loaded categories supply the
 * group, whose values start the form. A save first checks whether rollover was turned off, then
 * writes and ends in `finish`, which tells the caller and goes back. Deletion runs in a sheet of
 * its own and ends in the same `finish`. Until there is data, a loading area stands in for the
 * form.
 */
import { useMemo } from 'react';
import { LoadingArea } from '@/components/kit/feedback/LoadingArea';
import { Screen } from '@/components/kit/layout/Screen';
import { CloseBar } from '@/components/pages/CloseBar';
import { DeleteRow } from '@/components/pages/DeleteRow';
import { EditorForm } from '@/components/pages/EditorForm';
import { alertUnlessRefused } from '@/lib/errors/alerts';
import { useScreenRetry } from '@/lib/hooks/useScreenRetry';
import { useNavigation } from '@/navigation/useNavigation';
import { useCategories } from '../shared/useCategories';
import { CategoryGroupDeleteModalScreenRoute } from '../routes';
import {
  categoryGroupFormValidationSchema,
  getCategoryGroupFormInitialValues,
  type CategoryGroupFormValues,
} from './categoryFormValues';
import { CategoryGroupFields } from './CategoryGroupFields';
import { confirmRolloverRemoval } from '../shared/confirmRolloverRemoval';
import { GoneScreen } from './GoneScreen';
import { useSaveCategoryGroup } from './useSaveCategoryGroup';

interface Props {
  /** Without one, a group is added. */
  categoryGroupId?: string;
  /**
   * Spread over the group's own values, so a key given here wins, even if its value is undefined.
   */
  initialValues?: Partial<CategoryGroupFormValues>;
  /** Called after a save, and after the group was deleted here. */
  afterSubmit?: (isDeleted: boolean) => void;
}

export function AddEditCategoryGroupScreen({ categoryGroupId, initialValues, afterSubmit }: Props) {
  const { goBack, showModal } = useNavigation();
  const { data, error, refetch, categoryGroups, getCategoryGroup } = useCategories();
  // An error counts only while there is no data. A failed reload leaves a form that is already
  // open in place.
  const { screenError } = useScreenRetry({ error: !data && error, retryFn: refetch });
  const group = getCategoryGroup(categoryGroupId);
  // Keeps the same object between renders, so the reinitializing form gets new start values only
  // when the group or the caller's `initialValues` object changes.
  const startValues = useMemo(
    () => ({ ...getCategoryGroupFormInitialValues(group), ...initialValues }),
    [group, initialValues],
  );
  const saveGroup = useSaveCategoryGroup(group?.id, categoryGroups);

  function finish(isDeleted: boolean) {
    afterSubmit?.(isDeleted);
    goBack();
  }

  async function save(values: CategoryGroupFormValues, opened: CategoryGroupFormValues) {
    // Asks only if rollover was on at the start and is off now. Turning it on and off again within
    // one visit needs no answer. Declining returns before the write, so the editor stays open with
    // what was typed.
    if (opened.rolloverEnabled && !values.rolloverEnabled && !(await confirmRolloverRemoval())) return;
    await saveGroup(values, opened).catch(alertUnlessRefused);
    finish(false);
  }

  // The group is missing while the list loads, too, so only its absence from loaded data means
  // that it is gone. Without an id, a missing group just means that one is being added.
  if (data && categoryGroupId && !group) {
    return <GoneScreen title="Edit group" text="This group no longer exists" />;
  }
  return (
    <>
      <CloseBar title={group ? 'Edit group' : 'Add group'} />
      <Screen screenError={screenError}>
        {data ? (
          <EditorForm<CategoryGroupFormValues>
            submitTitle="Save"
            initialValues={startValues}
            enableReinitialize
            overrideValidationSchema={categoryGroupFormValidationSchema}
            onSubmit={save}
          >
            <CategoryGroupFields groupId={group?.id} />
            {group && (
              <DeleteRow
                title="Delete group"
                onPress={() =>
                  showModal(CategoryGroupDeleteModalScreenRoute, {
                    categoryGroup: group,
                    afterDelete: () => finish(true),
                  })
                }
              />
            )}
          </EditorForm>
        ) : (
          <LoadingArea />
        )}
      </Screen>
    </>
  );
}
