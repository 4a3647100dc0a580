/*
 * Wraps the calculator's fields in a form that starts from the stored settings and writes them
 * back on submit. Dismissing the modal without a submit dispatches nothing.
 */
import { Screen } from '@/components/kit/layout/Screen';
import { EditorForm } from '@/components/pages/EditorForm';
import { useNavigation } from '@/navigation/useNavigation';
import { useDispatch, useSelector } from '@/state/hooks';
import { getSavingsCalculatorState } from '@/state/persistentUi/selectors';
import { setSavingsCalculatorState } from '@/state/persistentUi/slice';
import { DebtPaydownMethod } from '@common/generated/graphql';
import { trackCalculator, type CalculatorValues } from './calculatorValues';
import { SavingsCalculatorInnerForm } from './SavingsCalculatorInnerForm';

/** Tries a method and extra payments on the plan. They stay until they are changed here. */
export function SavingsCalculatorScreen() {
  const { dismissModal } = useNavigation();
  const dispatch = useDispatch();
  // Settings stored for PLANNED have no amounts, which is one reason for the defaults in
  // initialValues.
  const stored = useSelector(getSavingsCalculatorState);

  function calculate({ debtPaydownMethod, additionalMonthlyPayment, additionalOneTimePayment }: CalculatorValues) {
    // PLANNED drops the amounts even if the form holds some: with 250 a month entered, the method
    // alone is stored. For the other methods an empty amount becomes 0, so no null is dispatched.
    const settings =
      debtPaydownMethod === DebtPaydownMethod.PLANNED
        ? { debtPaydownMethod }
        : {
            debtPaydownMethod,
            additionalMonthlyPayment: additionalMonthlyPayment ?? 0,
            additionalOneTimePayment: additionalOneTimePayment ?? 0,
          };
    dispatch(setSavingsCalculatorState(settings));
    // Logs the settings as stored and not the raw form values, so amounts dropped for PLANNED are
    // reported as 0.
    trackCalculator('CalculatorUsed', settings);
    dismissModal();
  }

  return (
    <Screen>
      <EditorForm<CalculatorValues>
        submitTitle="Calculate"
        initialValues={{
          debtPaydownMethod: stored.debtPaydownMethod ?? DebtPaydownMethod.PLANNED,
          additionalMonthlyPayment: stored.additionalMonthlyPayment ?? 0,
          additionalOneTimePayment: stored.additionalOneTimePayment ?? 0,
        }}
        onSubmit={calculate}
      >
        <SavingsCalculatorInnerForm />
      </EditorForm>
    </Screen>
  );
}
