/*
 * Lays out the form fields of a category and keeps those that depend on its type consistent. The
 * fields read and write the values of the surrounding form, so they have to be rendered inside
 * one. The type filters the groups on offer, and type and group together decide whether budget
 * type and rollover are shown. Choosing another type resets what no longer fits.
 */
import { Field } from '@/components/forms/Field';
import { useFormContext } from '@/components/forms/FormContext';
import { RowGroup } from '@/components/forms/RowGroup';
import { useIsFlexBudgeting } from '@/screens/household/shared/useHouseholdPreference';
import type { CategoryGroup } from '../shared/useCategories';
import { CategoryGroupType } from '@common/generated/graphql';
import { BudgetVariabilityField } from './BudgetVariabilityField';
import type { CategoryFormValues } from './categoryFormValues';
import { CATEGORY_GROUP_TYPE_PICKER_OPTIONS } from './categoryTypeOptions';
import { HelpText } from './HelpText';
import { RolloverFormFields } from './RolloverFormFields';

const { EXPENSE, TRANSFER } = CategoryGroupType;

const TRANSFERS_EXCLUDED = {
  title: 'Transfers excluded',
  description: 'Transfer categories are automatically excluded from the budget.',
};

/**
 * Spread into a field to lock it and show its value in the secondary color.
 */
const FIXED = { disabled: true, primitiveValueProps: { color: 'content.secondary' } } as const;

interface Props {
  groups: readonly CategoryGroup[];
  isNew: boolean;
  /** A disabled category keeps its name and place until it is enabled. */
  isDisabled: boolean;
}

export function CategoryFields({ groups, isNew, isDisabled }: Props) {
  const { values, setFieldValue } = useFormContext<CategoryFormValues>();
  const isFlexBudgeting = useIsFlexBudgeting();
  // Looks up the chosen group. With no group chosen yet, none matches and this is false, so a new
  // expense category shows its rollover fields from the start.
  const isBudgetedByGroup = groups.some(({ id, groupLevelBudgetingEnabled }) => {
    return id === values.group && groupLevelBudgetingEnabled;
  });
  // Either the locking props or false, and spreading false into a field adds nothing.
  const fixed = isDisabled && FIXED;
  // Only an expense category outside a group that is budgeted as a whole has budget settings of
  // its own. In such a group, these are set on the group instead.
  const hasOwnBudget = values.type === EXPENSE && !isBudgetedByGroup;

  // Runs after a type is picked, which only a new category allows. From expense to transfer, the
  // group is emptied, rollover goes off and the exclusion goes on. From expense to income, the
  // exclusion stays as it was.
  function adaptToType(type: unknown) {
    // The chosen group is of another type, and only expenses roll over.
    void setFieldValue('group', '');
    // The rollover fields are hidden for other types, so a value left on could no longer be seen
    // or changed by the user.
    if (type !== EXPENSE) void setFieldValue('rolloverEnabled', false);
    // The switch is disabled for transfers, so the value has to be set here.
    if (type === TRANSFER) void setFieldValue('excludeFromBudget', true);
  }

  return (
    <>
      <RowGroup>
        <Field.Text name="name" label="Name" placeholder="Add a name..." autoFocus={isNew} {...fixed} />
        <Field.Emoji name="icon" label="Emoji" {...fixed} />
      </RowGroup>
      <RowGroup>
        {isNew && (
          <Field.Picker
            name="type"
            label="Type of category"
            options={CATEGORY_GROUP_TYPE_PICKER_OPTIONS}
            onValueChange={adaptToType}
          />
        )}
        <Field.Picker
          name="group"
          label="Group"
          placeholder="Select..."
          options={groups
            .filter(({ type }) => type === values.type)
            .map(({ id, name }) => ({ value: id, label: name }))}
          {...fixed}
        />
      </RowGroup>
      {hasOwnBudget && isFlexBudgeting && <BudgetVariabilityField />}
      {hasOwnBudget && <RolloverFormFields />}
      <RowGroup>
        <Field.Switch
          name="excludeFromBudget"
          label="Exclude this category from the budget"
          labelWrap
          disabled={values.type === TRANSFER}
          tooltip={values.type === TRANSFER ? TRANSFERS_EXCLUDED : undefined}
          description={
            <HelpText>This category and any transactions linked to it will be hidden from your budget.</HelpText>
          }
        />
      </RowGroup>
    </>
  );
}
