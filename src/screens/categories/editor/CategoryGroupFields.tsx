import { Field } from '@/components/forms/Field';
import { useFormContext } from '@/components/forms/FormContext';
import { RowGroup } from '@/components/forms/RowGroup';
import { useIsFlexBudgeting } from '@/screens/household/shared/useHouseholdPreference';
import { CATEGORY_GROUP_BUDGET_TYPE_OPTIONS } from '@common/constants/categoryGroups';
import { GROUP_BUDGET } from '@common/copy/groupBudget';
import { CategoryGroupType } from '@common/generated/graphql';
import { BudgetVariabilityField } from './BudgetVariabilityField';
import { CATEGORY_GROUP_TYPE_PICKER_OPTIONS } from './categoryTypeOptions';
import type { CategoryGroupFormValues } from './categoryFormValues';
import { RolloverFormFields } from './RolloverFormFields';

export function CategoryGroupFields({ isNew }: { isNew: boolean }) {
  const { values } = useFormContext<CategoryGroupFormValues>();
  const isFlexBudgeting = useIsFlexBudgeting();
  const hasOwnBudget = values.type === CategoryGroupType.EXPENSE && values.groupLevelBudgetingEnabled;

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
    </>
  );
}
