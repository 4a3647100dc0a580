/*
 * Draws the body of the budget settings form: the budget system, the rollover of the flexible
 * budget, the default reach of budget changes, and a button that starts the setup walkthrough.
 * Values live in the surrounding form context, so these fields must be rendered inside a form that
 * holds BudgetSettingsValues. Picking a system or switching the rollover changes those values,
 * which in turn decides which sections are shown. Saving is left to the form's owner; the
 * walkthrough button runs on its own and does not submit the form.
 */
import { useState } from 'react';
import { Field } from '@/components/forms/Field';
import { useFormContext } from '@/components/forms/FormContext';
import { RadioList } from '@/components/forms/RadioList';
import { RowGroup } from '@/components/forms/RowGroup';
import { Badge } from '@/components/kit/feedback/Badge';
import { FadeInOutView } from '@/components/kit/motion/FadeInOutView';
import { ExternalLinkText } from '@/components/kit/text/ExternalLinkText';
import { QelButton } from '@/components/qel/QelButton';
import { QelText } from '@/components/qel/QelText';
import { QelView } from '@/components/qel/QelView';
import { HELP_CENTER_ROLLOVER_ARTICLE_URL } from '@common/constants/urls';
import { BUDGET } from '@common/copy/budget';
import { BudgetSystem } from '@common/generated/graphql';
import { getRolloverStartMonthOptions } from '@common/lib/budget/rollover';
import { useStartBudgetSetup } from '../setup/useStartBudgetSetup';

/**
 * The field names used below must match these keys, since the form finds its values by name.
 */
export type BudgetSettingsValues = {
  budgetSystem: BudgetSystem;
  budgetApplyToFutureMonthsDefault: boolean;
  rolloverEnabled: boolean;
  /**
   * An ISO date such as 2025-11-01, matched against the values of the month picker.
   */
  rolloverStartMonth: string;
  /**
   * Null stands for an emptied amount field; the screen turns it into 0 before saving.
   */
  rolloverStartingBalance: number | null;
};

/**
 * Shared by the rollover section and the fields nested in it, so both fade at the same pace.
 */
const FADE_MS = 200;

const SYSTEMS = [
  {
    value: BudgetSystem.FIXED_AND_FLEX,
    label: 'Flex Budget',
    legend: 'Simplify your budget by focusing on your flexible expense number.',
    right: <Badge color="orange">Recommended</Badge>,
  },
  {
    value: BudgetSystem.GROUPS_AND_CATEGORIES,
    label: 'Category Budget',
    legend: 'Budget every category individually, the traditional way.',
  },
];

const { THIS_MONTH, ALL_FUTURE_MONTHS } = BUDGET.CHANGE_OPTIONS;
/**
 * The values are booleans because they are written straight to budgetApplyToFutureMonthsDefault:
 * false for this month alone, true for all future months.
 */
const CHANGE_OPTIONS = [
  { value: false, label: THIS_MONTH.LABEL, legend: THIS_MONTH.DESCRIPTION },
  { value: true, label: ALL_FUTURE_MONTHS.LABEL, legend: ALL_FUTURE_MONTHS.DESCRIPTION },
];

/**
 * The month and balance fields are mounted only while the switch is on. Turning it off hides them,
 * but nothing here clears what they held.
 */
function FlexibleRollover({ isEnabled }: { isEnabled: boolean }) {
  // The function is passed uncalled, so React runs it once on mount and the picker keeps the same
  // list across renders. Leaving the flexible system and coming back mounts this anew and builds
  // the list again.
  const [startMonths] = useState(getRolloverStartMonthOptions);
  return (
    <RowGroup title="Rollover">
      <Field.Switch
        name="rolloverEnabled"
        label="Make your Flexible budget a rollover"
        description={
          <QelView className="mt-2xs mr-3xl items-start gap-2xs">
            <QelText size="sm" color="secondary">
              Every month the remaining balance will roll over to the next month.
            </QelText>
            <ExternalLinkText size="small" link={HELP_CENTER_ROLLOVER_ARTICLE_URL}>
              Learn more
            </ExternalLinkText>
          </QelView>
        }
      />
      {isEnabled && (
        <FadeInOutView duration={FADE_MS}>
          <Field.Picker name="rolloverStartMonth" label="Starting month" options={startMonths} />
          <Field.Currency
            name="rolloverStartingBalance"
            label="Starting balance"
            placeholder="$0.00"
            allowCents
            allowNegativeValues
          />
        </FadeInOutView>
      )}
    </RowGroup>
  );
}

export function BudgetSettingsFields() {
  // The rollover section follows the system picked in the form, not the saved one, so it appears
  // or goes before anything is saved.
  const { values, handleChangeField } = useFormContext<BudgetSettingsValues>();
  // The flag both shows progress and disables the button, which keeps a second press from starting
  // the setup twice.
  const [isStartingSetup, startSetup] = useStartBudgetSetup();
  return (
    <>
      <RowGroup title="System">
        <QelView className="px-xl py-xs">
          <RadioList
            aria-label="System"
            options={SYSTEMS}
            value={values.budgetSystem}
            onChange={handleChangeField('budgetSystem')}
          />
        </QelView>
      </RowGroup>
      {values.budgetSystem === BudgetSystem.FIXED_AND_FLEX && (
        <FadeInOutView duration={FADE_MS}>
          <FlexibleRollover isEnabled={values.rolloverEnabled} />
        </FadeInOutView>
      )}
      <RowGroup title="Apply budget changes to">
        <QelView className="px-xl py-xs">
          <RadioList
            aria-label="Apply budget changes to"
            options={CHANGE_OPTIONS}
            value={values.budgetApplyToFutureMonthsDefault}
            onChange={handleChangeField('budgetApplyToFutureMonthsDefault')}
          />
        </QelView>
      </RowGroup>
      <RowGroup>
        <QelView className="items-start gap-xs p-xl">
          <QelText size="sm" weight="medium">
            Budget walkthrough
          </QelText>
          <QelText size="sm" color="secondary">
            Modify your budget step by step with explanations for how budgeting works in Quorvan.
          </QelText>
          <QelButton
            className="mt-2xs"
            isLoading={isStartingSetup}
            disabled={isStartingSetup}
            onPress={() => void startSetup()}
          >
            Start setup
          </QelButton>
        </QelView>
      </RowGroup>
    </>
  );
}
