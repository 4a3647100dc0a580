/*
 * Draws the calculator's method choice, its two amounts and its top bar from the values of the
 * surrounding form. It keeps no state of its own and reads and writes through the form context, so
 * it has to be rendered inside a form that holds CalculatorValues. The chosen method decides
 * whether the amounts can be seen, and the amounts decide whether "Clear" is offered.
 */
import { Fragment } from 'react';
import { View } from 'react-native';
import { Field } from '@/components/forms/Field';
import { useFormContext } from '@/components/forms/FormContext';
import { RadioList, type RadioOption } from '@/components/forms/RadioList';
import { RowGroup } from '@/components/forms/RowGroup';
import { ExternalLinkText } from '@/components/kit/text/ExternalLinkText';
import { Text } from '@/components/kit/text/Text';
import { NavBar } from '@/navigation/bars/NavBar';
import { useNavigation } from '@/navigation/useNavigation';
import { BLOG_DEBT_AVALANCHE_METHOD_URL, BLOG_DEBT_SNOWBALL_METHOD_URL } from '@common/constants/urls';
import { DEBT_PAYDOWN } from '@common/copy/debtPaydown';
import { LEARN_MORE } from '@common/copy/general';
import { DebtPaydownMethod } from '@common/generated/graphql';
import { trackCalculator, type CalculatorValues } from './calculatorValues';

const { PLANNED_PAYMENTS, AVALANCHE, SNOWBALL } = DEBT_PAYDOWN.DEBT_PAYDOWN_METHOD_DESCRIPTION;

const METHODS: RadioOption<DebtPaydownMethod>[] = [
  { label: 'Planned payments', value: DebtPaydownMethod.PLANNED, legend: PLANNED_PAYMENTS },
  { label: 'Avalanche', value: DebtPaydownMethod.AVALANCHE, legend: AVALANCHE },
  { label: 'Snowball', value: DebtPaydownMethod.SNOWBALL, legend: SNOWBALL },
];

/** They stand below the choice: a radio button can't hold a link. */
const ARTICLES = [
  { method: 'Avalanche', link: BLOG_DEBT_AVALANCHE_METHOD_URL },
  { method: 'Snowball', link: BLOG_DEBT_SNOWBALL_METHOD_URL },
];

/** The calculator's fields and its top bar. Only "Calculate" keeps what is entered. */
export function SavingsCalculatorInnerForm() {
  const { dismissModal } = useNavigation();
  const { values, handleChangeField, setFieldValue } = useFormContext<CalculatorValues>();
  const { debtPaydownMethod, additionalMonthlyPayment, additionalOneTimePayment } = values;
  // A null amount counts as 0. The test looks at the amounts and not at the method, so choosing
  // PLANNED, which hides the amount fields, doesn't by itself take "Clear" away.
  const hasPayments = (additionalMonthlyPayment ?? 0) > 0 || (additionalOneTimePayment ?? 0) > 0;

  // Resets the form and not the stored settings, which change on submit. Once both amounts are 0,
  // hasPayments turns false and the button goes away.
  function clear() {
    // These values belong to the current render, so the event reports the amounts that are being
    // cleared and not the zeros.
    trackCalculator('CalculatorResultCleared', values);
    // The three updates aren't awaited, and none of them reads the result of another.
    void setFieldValue('additionalMonthlyPayment', 0);
    void setFieldValue('additionalOneTimePayment', 0);
    void setFieldValue('debtPaydownMethod', DebtPaydownMethod.PLANNED);
  }

  // The amount fields are left out under PLANNED, in step with the submit handler, which stores
  // that method without amounts. The other two methods share the same pair of fields.
  return (
    <>
      <NavBar
        title="Savings Calculator"
        left={hasPayments ? { text: 'Clear', color: 'content.link', onPress: clear } : null}
        right={{ icon: 'x', accessibilityLabel: 'Close', onPress: () => dismissModal() }}
      />
      <RowGroup isList title="Debt pay down method">
        <View className="p-default">
          <RadioList
            aria-label="Debt pay down method"
            options={METHODS}
            value={debtPaydownMethod}
            onChange={handleChangeField('debtPaydownMethod')}
          />
          <Text size="small" color="content.secondary" className="mt-xs">
            {`${LEARN_MORE} about `}
            {ARTICLES.map(({ method, link }, index) => (
              <Fragment key={method}>
                {index > 0 && ' and '}
                <ExternalLinkText size="small" link={link}>
                  {method}
                </ExternalLinkText>
              </Fragment>
            ))}
          </Text>
        </View>
      </RowGroup>
      {debtPaydownMethod !== DebtPaydownMethod.PLANNED && (
        <RowGroup title="Additional...">
          <Field.Currency name="additionalMonthlyPayment" label="Monthly payment" />
          <Field.Currency name="additionalOneTimePayment" label="One-time payment" />
        </RowGroup>
      )}
    </>
  );
}
