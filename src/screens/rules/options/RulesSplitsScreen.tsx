/*
 * Edits the splits of a rule in a local form and writes them to the shared rule on submit. The
 * screen copies the rule's split action into the form, InnerForm and SplitTypeChoice work on the
 * form's values through its context, and `save` turns them back into an action. The amount
 * condition of the rule matters throughout: dollar splits need an exact amount to add up to.
 */
import { useState } from 'react';
import { View } from 'react-native';
import { Form } from '@/components/forms/hook/Form';
import { useFormContext } from '@/components/forms/hook/FormContext';
import { RadioList } from '@/components/forms/RadioList';
import { RowGroup } from '@/components/forms/RowGroup';
import { Screen } from '@/components/kit/layout/Screen';
import { PageBody } from '@/components/pages/PageBody';
import { TooltipModalRoute } from '@/components/routes';
import { NavBar } from '@/navigation/bars/NavBar';
import { useNavigation } from '@/navigation/useNavigation';
import { SplitTransactionFormFooter } from '@/screens/transactions/components/SplitTransactionFormFooter';
import { SplitTransactionFormList } from '@/screens/transactions/components/SplitTransactionFormList';
import { useSplitTransactionForm } from '@/screens/transactions/components/useSplitTransactionForm';
import { SplitAmountType } from '@common/generated/graphql';
import type { RuleSplit } from '@common/lib/rules/formValues';
import { getExactAmount } from '@common/lib/rules/validateRule';
import { getAmountLeftToSplit, getAmountToSplit, validateFormValues } from '@common/lib/splitMath';
import { useEditingRule } from '../editor/useEditingRule';

const NEEDS_AMOUNT = {
  title: 'Split by Dollar Amounts',
  text: 'You must use an amount filter set to “Equals” to split by an exact dollar amount. Go back to the previous screen and select an amount filter with the “equals” option.',
};
const NEEDS_EMPTY_SPLITS = {
  title: 'Change Split Type',
  text: 'To change the split type you must delete the existing splits.',
};

/**
 * The form calls the list `splitData` and the rule calls it `splitsInfo`; the names are swapped on
 * opening and again in `save`.
 */
type SplitValues = { amountType: SplitAmountType; splitData: RuleSplit[] };

function SplitTypeChoice({ canSplitDollars }: { canSplitDollars: boolean }) {
  const { showModal } = useNavigation();
  const { values, setFieldValue } = useFormContext<SplitValues>();
  const { amountType, splitData } = values;
  // An amount means dollars under one type and a share under the other, so a split that has one
  // locks the type. Splits whose amount is still 0 or missing do not.
  const isOtherTypeDisabled = splitData.some(({ amount }) => amount);
  // With an exact amount in the rule and a 50 entered under percentages, dollars are disabled.
  // Clear that 50 and they are available again.
  const isDisabled = (type: SplitAmountType) =>
    (isOtherTypeDisabled && type !== amountType) || (type === SplitAmountType.ABSOLUTE && !canSplitDollars);

  // Answers a disabled type with the reason instead of switching. The missing amount is tested
  // first, because deleting the splits would not make dollars available without it.
  function choose(type: SplitAmountType) {
    if (type === SplitAmountType.ABSOLUTE && !canSplitDollars) showModal(TooltipModalRoute, NEEDS_AMOUNT);
    else if (isDisabled(type)) showModal(TooltipModalRoute, NEEDS_EMPTY_SPLITS);
    else setFieldValue('amountType', type);
  }

  const options = [
    { label: 'By dollar amounts', value: SplitAmountType.ABSOLUTE },
    { label: 'By percentages', value: SplitAmountType.PERCENTAGE },
  ].map((option) => ({ ...option, disabled: isDisabled(option.value) }));

  return (
    <RowGroup title="Split transaction">
      <View className="px-xl pt-sm pb-xs">
        <RadioList aria-label="Split transaction" options={options} value={amountType} onChange={choose} />
      </View>
    </RowGroup>
  );
}

/**
 * A component of its own because useFormContext has to be called below the Form, which
 * RulesSplitsScreen renders.
 */
function InnerForm({ exactAmount }: { exactAmount: number | undefined }) {
  const { amountType } = useFormContext<SplitValues>().values;
  // `addSplit` is kept apart from the other operations so that the list gets the wrapped one
  // below. There the given split is spread last, so an owner or a business that it does carry wins
  // over the undefined defaults.
  const { addSplit, ...operations } = useSplitTransactionForm({ amountType });
  // Without an exact amount, 0 stands in for it. SplitTypeChoice gets `!!exactAmount`, so an exact
  // amount of 0 rules out dollar splits just as a missing one does.
  const amountLeftToSplit = getAmountLeftToSplit(operations.splits, getAmountToSplit(amountType, exactAmount ?? 0));
  return (
    <>
      <PageBody>
        <SplitTypeChoice canSplitDollars={!!exactAmount} />
        <SplitTransactionFormList
          {...operations}
          amountLeftToSplit={amountLeftToSplit}
          amountType={amountType}
          isRuleSplit
          // What a new split leaves open stays as each transaction has it.
          addSplit={(split) => addSplit({ ownerUserId: undefined, businessEntityId: undefined, ...split })}
        />
      </PageBody>
      <SplitTransactionFormFooter
        amountLeftToSplit={amountLeftToSplit}
        amountType={amountType}
        splitQuantity={operations.splits.length}
      />
    </>
  );
}

/** Edits how the rule splits transactions. Leaving it without saving changes nothing. */
export function RulesSplitsScreen() {
  const { goBack } = useNavigation();
  const { rule, updateRule } = useEditingRule();
  const { splitTransactionsAction: action, amountCriteria } = rule;
  const exactAmount = getExactAmount(amountCriteria);
  // State without a setter keeps the values from the first render, so the form's starting point
  // stays the same object even when `save` changes the rule. A new action starts with percentages,
  // which need no amount condition.
  const [initialValues] = useState<SplitValues>({
    amountType: action?.amountType ?? SplitAmountType.PERCENTAGE,
    splitData: action?.splitsInfo ?? [],
  });

  // An empty list becomes undefined, which takes the action out of the rule. Saving one with no
  // splits would leave it switched on with nothing to do.
  function save({ amountType, splitData }: SplitValues) {
    updateRule({ splitTransactionsAction: splitData.length > 0 ? { amountType, splitsInfo: splitData } : undefined });
    goBack();
  }

  // Validation receives the current type each time, so the splits are checked by the rules of the
  // type chosen now. The form counts as invalid at the start, even when it opens with existing
  // splits.
  return (
    <Screen>
      <NavBar title={action ? 'Edit split rule' : 'Create split rule'} />
      <Form<SplitValues>
        className="flex-1"
        initialValues={initialValues}
        isInitialValid={false}
        validate={({ amountType, splitData }) => validateFormValues(exactAmount ?? 0, amountType)({ splitData })}
        onSubmit={save}
      >
        <InnerForm exactAmount={exactAmount} />
      </Form>
    </Screen>
  );
}
