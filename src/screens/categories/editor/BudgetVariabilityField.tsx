import { View } from 'react-native';
import { useFormContext } from '@/components/forms/FormContext';
import { RadioList } from '@/components/forms/RadioList';
import { RowGroup } from '@/components/forms/RowGroup';
import { BUDGET_VARIABILITY } from '@common/copy/budgetVariability';
import { BudgetVariability } from '@common/generated/graphql';
import { getFrequencyFor, type CategoryFormValues } from './categoryFormValues';

const OPTIONS = [
  { value: BudgetVariability.FIXED, ...BUDGET_VARIABILITY.fixed },
  { value: BudgetVariability.FLEXIBLE, ...BUDGET_VARIABILITY.flex },
  { value: BudgetVariability.NON_MONTHLY, ...BUDGET_VARIABILITY.nonMonthly },
].map(({ description, ...option }) => ({ ...option, legend: description }));

/** For a category, and for a group that is budgeted as a whole. */
export function BudgetVariabilityField() {
  const { values, initialValues, setFieldValue } = useFormContext<CategoryFormValues>();

  function choose(variability: BudgetVariability) {
    void setFieldValue('budgetVariability', variability);
    // What is paid once or twice a year is saved up for, so its money has to stay. A slip on the way leaves nothing behind.
    const { NON_MONTHLY } = BudgetVariability;
    const isTakenBack = values.budgetVariability === NON_MONTHLY && initialValues.budgetVariability !== NON_MONTHLY;
    if (!initialValues.rolloverEnabled && (variability === NON_MONTHLY || isTakenBack)) {
      void setFieldValue('rolloverEnabled', variability === NON_MONTHLY);
    }
    if ('rolloverFrequency' in values) {
      void setFieldValue('rolloverFrequency', getFrequencyFor(variability, values.rolloverFrequency));
    }
  }

  return (
    <RowGroup title="Budget type">
      <View className="px-xl py-sm">
        <RadioList aria-label="Budget type" options={OPTIONS} value={values.budgetVariability} onChange={choose} />
      </View>
    </RowGroup>
  );
}
