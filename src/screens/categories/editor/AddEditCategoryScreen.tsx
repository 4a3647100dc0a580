/*
 * Adds a category, or edits, enables, disables or deletes an existing one. The category is looked
 * up by id in the loaded list and turned into the form's start values, and whether one was found
 * decides between the wording for adding and for editing. Saving, enabling and the deletion sheet
 * are separate paths that meet in `finish`, which reports to the caller and then goes back. The
 * argument of `finish` tells the caller which path was taken.
 */
import { useMemo } from 'react';
import { View } from 'react-native';
import { Banner } from '@/components/kit/feedback/Banner';
import { LoadingArea } from '@/components/kit/feedback/LoadingArea';
import { Screen } from '@/components/kit/layout/Screen';
import { CloseBar } from '@/components/pages/CloseBar';
import { DeleteRow } from '@/components/pages/DeleteRow';
import { EditorForm } from '@/components/pages/EditorForm';
import { QelButton } from '@/components/qel/QelButton';
import { QelText } from '@/components/qel/QelText';
import { alertFailedWrite, alertUnlessRefused } from '@/lib/errors/alerts';
import { useLoading } from '@/lib/hooks/useLoading';
import { useScreenRetry } from '@/lib/hooks/useScreenRetry';
import { useNavigation } from '@/navigation/useNavigation';
import { useCategories } from '../shared/useCategories';
import { CategoryDeleteModalScreenRoute } from '../routes';
import { CategoryFields } from './CategoryFields';
import {
  categoryFormValidationSchema,
  getCategoryFormInitialValues,
  type CategoryFormValues,
} from './categoryFormValues';
import { confirmRolloverRemoval } from '../shared/confirmRolloverRemoval';
import { GoneScreen } from './GoneScreen';
import { useRestoreCategory } from './useRestoreCategory';
import { useSaveCategory } from './useSaveCategory';

interface Props {
  /** Without one, a category is added. */
  categoryId?: string;
  initialValues?: Partial<CategoryFormValues>;
  /** `newCategoryName` is set after adding a category. Nothing is passed after deleting or disabling one. */
  afterSubmit?: (result?: { newCategoryName?: string }) => void;
}

export function AddEditCategoryScreen({ categoryId, initialValues, afterSubmit }: Props) {
  const { goBack, showModal } = useNavigation();
  // Disabled categories can be opened here to be enabled again, so they have to be in this list.
  // One that is left out would be shown as no longer existing.
  const { data, error, refetch, categoryGroups, getCategory } = useCategories({
    variables: { includeSystemDisabledCategories: true },
  });
  const { screenError } = useScreenRetry({ error: !data && error, retryFn: refetch });
  const category = getCategory(categoryId);
  // Recomputed only when the category or the caller's object changes, so that an ordinary render
  // doesn't hand the reinitializing form a new set of start values.
  const startValues = useMemo(() => getCategoryFormInitialValues(category, initialValues), [category, initialValues]);
  const saveCategory = useSaveCategory(category?.id);
  const restoreCategory = useRestoreCategory();

  // Passes its argument on as it is: nothing after a deletion, an empty object after enabling, and
  // an object with `newCategoryName` after a save. The key is there after an edit as well, but
  // undefined.
  function finish(result?: { newCategoryName?: string }) {
    afterSubmit?.(result);
    goBack();
  }

  async function save(values: CategoryFormValues, opened: CategoryFormValues) {
    // Compares the values at the start with those to be saved: on before and off now needs a
    // confirmation. If it is declined, nothing is written and the form stays open.
    if (opened.rolloverEnabled && !values.rolloverEnabled && !(await confirmRolloverRemoval())) return;
    await saveCategory(values, opened).catch(alertUnlessRefused);
    // The name is trimmed for the caller, so " Pets " is reported as "Pets". An existing category
    // reports undefined even if it was renamed.
    finish({ newCategoryName: category ? undefined : values.name.trim() });
  }

  // Works apart from the form: just the id is handed over, so edits that were typed but not saved
  // don't go along.
  const [isRestoring, restore] = useLoading(async (id: string) => {
    try {
      await restoreCategory(id);
      // Inside the try, so the screen closes only after the category was enabled. A failure shows
      // an alert and leaves the editor open for another attempt.
      finish({});
    } catch (failure) {
      alertFailedWrite(failure);
    }
  });

  // Hands over the id alone, as the sheet loads the category and its counts itself. `afterDelete`
  // calls `finish` without an argument, which is how the caller recognizes a deletion or
  // disabling.
  const openDeletion = () =>
    category && showModal(CategoryDeleteModalScreenRoute, { categoryId: category.id, afterDelete: () => finish() });

  // Needs loaded data before it can tell, because the category can't be found during loading
  // either.
  if (data && categoryId && !category) {
    return <GoneScreen title="Edit category" text="This category no longer exists" />;
  }
  // An existing category's flags decide what surrounds the fields. An enabled system category gets
  // the info banner, a disabled one of any kind the warning. Enabling is offered for a disabled
  // category and the delete row for an enabled one, so the two never show together, and a
  // protected category gets neither.
  return (
    <>
      <CloseBar title={category ? 'Edit category' : 'Add category'} />
      <Screen screenError={screenError}>
        {data ? (
          <EditorForm<CategoryFormValues>
            submitTitle="Save"
            initialValues={startValues}
            enableReinitialize
            overrideValidationSchema={categoryFormValidationSchema}
            onSubmit={save}
          >
            {category?.isSystemCategory && !category.isDisabled && (
              <Banner type="info" icon="info">
                <View className="-my-0.5 flex-1">
                  <QelText role="heading" aria-level={2} size="sm" weight="medium" color="info">
                    System category
                  </QelText>
                  <QelText size="sm" color="info">
                    {`This category has automatic rules for transactions that are matched with ${category.name}.`}
                  </QelText>
                </View>
              </Banner>
            )}
            {category?.isDisabled && (
              <Banner type="warning" icon="eye-off">
                {`${category.name} is disabled: no transaction can be filed under it.`}
              </Banner>
            )}
            {category?.isDisabled && !category.isProtected && (
              <QelButton size="lg" isLoading={isRestoring} disabled={isRestoring} onPress={() => restore(category.id)}>
                Enable category
              </QelButton>
            )}
            <CategoryFields groups={categoryGroups} isNew={!category} isDisabled={!!category?.isDisabled} />
            {category && !category.isProtected && !category.isDisabled && (
              <DeleteRow
                title={category.isSystemCategory ? 'Disable category' : 'Delete category'}
                icon={category.isSystemCategory ? 'eye-off' : 'trash'}
                onPress={openDeletion}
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
