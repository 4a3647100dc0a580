/*
 * Edits the rate and the two monthly payments of one debt in a modal. The screen finds the account
 * by id in the migration data and mounts `EditAccount` once it is there, so the form starts from
 * real values. The form works with a single `rate`, whichever field the account keeps it in, and
 * `save` maps it back to that field. After saving, the modal closes and the user is back at the
 * list of debts.
 */
import { isNil, round } from 'es-toolkit';
import { Field } from '@/components/forms/Field';
import { getChanges } from '@/components/forms/getChanges';
import { useFormContext } from '@/components/forms/FormContext';
import { PercentageInputField } from '@/components/forms/PercentageInputField';
import { RowGroup } from '@/components/forms/RowGroup';
import { Empty } from '@/components/kit/feedback/Empty';
import { LoadingArea } from '@/components/kit/feedback/LoadingArea';
import { Screen } from '@/components/kit/layout/Screen';
import { EditorForm } from '@/components/pages/EditorForm';
import { QelText } from '@/components/qel/QelText';
import { QelView } from '@/components/qel/QelView';
import { alertUnlessRefused } from '@/lib/errors/alerts';
import { useWrite } from '@/lib/graphQl/useWrite';
import { formatCurrency } from '@/lib/privacy/formatCurrency';
import { useNavigation } from '@/navigation/useNavigation';
import { BorderedAccountLogo } from '@/screens/accounts/shared/BorderedAccountLogo';
import { UPDATE_ACCOUNT } from '@/screens/accounts/shared/documents';
import { useLegacyGoalsState } from '@/screens/savingsGoals/shared/useLegacyGoalsState';
import { AccountTypeName } from '@common/constants/accounts';
import { DEBT_PAYDOWN } from '@common/copy/debtPaydown';
import type { DebtAccountFieldsFragment } from '@common/generated/graphql';
import type { Maybe } from '@common/lib/guards';

interface Values {
  /** In percent, as the server keeps it. */
  rate: Maybe<number>;
  minimumPayment: Maybe<number>;
  plannedPayment: Maybe<number>;
}

/**
 * Null is allowed so that a payment can be left blank or cleared, which isn't the same as a
 * payment of 0.
 */
const OPTIONAL_AMOUNT = { allowCents: true, allowNullableValues: true, placeholder: 'Enter' };

/**
 * The form keeps percents, but the input works in fractions: a rate of 6.25 goes in as 0.0625 and
 * comes back as 6.25. Multiplying can leave floating-point noise, as 0.07 * 100 gives
 * 7.000000000000001, so the result is rounded to four decimals. An empty input is stored as null.
 * Cards take two decimals and other debts three.
 */
function RateField({ isCredit }: { isCredit: boolean }) {
  const { values, handleChangeField } = useFormContext<Values>();
  return (
    <PercentageInputField
      label={isCredit ? 'APR' : 'Interest rate'}
      placeholder="Enter"
      precision={isCredit ? 2 : 3}
      value={isNil(values.rate) ? null : values.rate / 100}
      onChange={(fraction) => handleChangeField('rate')(fraction === null ? null : round(fraction * 100, 4))}
    />
  );
}

function EditAccount({ account }: { account: DebtAccountFieldsFragment }) {
  const { dismissModal } = useNavigation();
  const updateAccount = useWrite(UPDATE_ACCOUNT);
  const isCredit = account.type.name === AccountTypeName.CREDIT;
  // Used both to read the rate and to write it, so the two can't drift apart.
  const rateName = isCredit ? 'apr' : 'interestRate';
  const initialValues: Values = {
    rate: account[rateName],
    minimumPayment: account.minimumPayment,
    plannedPayment: account.plannedPayment,
  };

  async function save(values: Values, opened: Values) {
    // `rate` is taken out because the account input has no such field; it goes back in under
    // `rateName`.
    const { rate, ...payments } = getChanges(values, opened);
    // The test is against undefined, not for truthiness, so that a cleared rate (null) and a rate
    // of 0 are still sent. A loan changed to 5.5 sends its id and `interestRate: 5.5`, while an
    // undefined rate adds no key at all.
    const input = { id: account.id, ...payments, ...(rate !== undefined && { [rateName]: rate }) };
    // The modal closes only if this line doesn't throw. An error that the handler throws on would
    // leave it open and reach the form.
    await updateAccount({ input }).catch(alertUnlessRefused);
    dismissModal();
  }

  return (
    <EditorForm submitTitle="Save" initialValues={initialValues} onSubmit={save}>
      <QelView className="flex-row items-center gap-sm rounded-lg bg-background-primary p-default shadow-sm">
        <BorderedAccountLogo account={account} size={40} />
        <QelView className="flex-1">
          <QelText weight="medium" numberOfLines={1}>
            {account.displayName}
          </QelText>
          <QelText size="sm" color="secondary">
            {`Balance: ${formatCurrency(account.displayBalance ?? 0)}`}
          </QelText>
        </QelView>
      </QelView>
      <RowGroup>
        <RateField isCredit={isCredit} />
        <Field.Currency
          name="minimumPayment"
          label="Minimum monthly payment"
          description={
            account.subtype.name === 'mortgage'
              ? DEBT_PAYDOWN.MORTGAGE_PAYMENT_TOOLTIP
              : DEBT_PAYDOWN.MINIMUM_MONTHLY_PAYMENT_TOOLTIP
          }
          {...OPTIONAL_AMOUNT}
        />
        <Field.Currency
          name="plannedPayment"
          label="Planned monthly payment"
          description={DEBT_PAYDOWN.PLANNED_PAYMENT_TOOLTIP}
          {...OPTIONAL_AMOUNT}
        />
      </RowGroup>
    </EditorForm>
  );
}

export function SavingsGoalsMigratePayDownEditAccountScreen({ accountId }: { accountId: string }) {
  const { debtAccounts } = useLegacyGoalsState();
  const account = debtAccounts?.find(({ id }) => id === accountId);

  function renderContent() {
    // A missing list means that the data isn't there yet, while a list without this id means that
    // the debt is gone. Checking the list first keeps the "no longer exists" notice from flashing
    // during loading.
    if (!debtAccounts) return <LoadingArea />;
    return account ? (
      <EditAccount account={account} />
    ) : (
      <Empty icon="credit-card" title="This debt account no longer exists" />
    );
  }

  return <Screen>{renderContent()}</Screen>;
}
