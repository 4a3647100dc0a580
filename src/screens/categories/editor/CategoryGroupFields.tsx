/*
 * Lays out the form fields of a category group. The choice between a budget for the whole group
 * and one for each category decides whether budget type and rollover appear here. It reads the
 * form around it for the current values and the loaded categories for existing rollover funds.
 */
import { Field } from '@/components/forms/Field';
import { useFormContext } from '@/components/forms/FormContext';
import { RowGroup } from '@/components/forms/RowGroup';
import { QelText } from '@/components/qel/QelText';
import { useIsFlexBudgeting } from '@/screens/household/shared/useHouseholdPreference';
import { CATEGORY_GROUP_BUDGET_TYPE_OPTIONS } from '@common/constants/categoryGroups';
import { GROUP_BUDGET } from '@common/copy/groupBudget';
import { CategoryGroupType } from '@common/generated/graphql';
import { useCategories } from '../shared/useCategories';
import { BudgetVariabilityField } from './BudgetVariabilityField';
import { CATEGORY_GROUP_TYPE_PICKER_OPTIONS } from './categoryTypeOptions';
import type { CategoryGroupFormValues } from './categoryFormValues';
import { RolloverFormFields } from './RolloverFormFields';

/** Without a group's id, for a new one. */
export function CategoryGroupFields({ groupId }: { groupId?: string }) {
  // Only a new group gets the type picker and the focus on its name. The type of an existing group
  // can't be changed here.
  const isNew = groupId === undefined;
  const { values } = useFormContext<CategoryGroupFormValues>();
  const isFlexBudgeting = useIsFlexBudgeting();
  // Both conditions follow the form, so the budget fields come and go as the user changes the type
  // or the budget choice, before anything is saved.
  const hasOwnBudget = values.type === CategoryGroupType.EXPENSE && values.groupLevelBudgetingEnabled;
  const { categories } = useCategories();
  // A category counts as a fund if it has a rollover period. For a new group the id is undefined
  // and matches no category, so this is false.
  const hasFunds = categories.some(({ group, rolloverPeriod }) => group.id === groupId && rolloverPeriod);

  // The hint about funds needs three things at once: the group is budgeted as a whole, one of its
  // categories is a fund, and the group's own rollover is off. Turning rollover on in the form
  // removes the hint right away.
  return (
    <>
      <RowGroup>
        <Field.Text name="name" label="Name" placeholder="Add a name..." autoCorrect={false} autoFocus={isNew} />
        {isNew && <Field.Picker name="type" label="Type of group" options={CATEGORY_GROUP_TYPE_PICKER_OPTIONS} />}
        <Field.Picker
          name="groupLevelBudgetingEnabled"
          label="Budget"
          options={CATEGORY_GROUP_BUDGET_TYPE_OPTIONS}
          description={
            values.groupLevelBudgetingEnabled ? GROUP_BUDGET.BUDGET_BY_GROUP : GROUP_BUDGET.BUDGET_BY_CATEGORY
          }
        />
      </RowGroup>
      {hasOwnBudget && isFlexBudgeting && <BudgetVariabilityField />}
      {hasOwnBudget && <RolloverFormFields isCategoryGroup />}
      {hasOwnBudget && hasFunds && !values.rolloverEnabled && (
        <QelText size="sm" color="secondary">
          Some of its categories are rollover funds. What they have shows again once you make this group one, too.
        </QelText>
      )}
    </>
  );
}
