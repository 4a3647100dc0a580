/*
 * A one-field form that overrides the amount of a statement. It shows the amount without its sign,
 * hands what was typed to changeAmount, and then goes back.
 */
import { Field } from '@/components/forms/Field';
import { RowGroup } from '@/components/forms/RowGroup';
import { Screen } from '@/components/kit/layout/Screen';
import { EditorForm } from '@/components/pages/EditorForm';
import { QelText } from '@/components/qel/QelText';
import { alertUnlessRefused } from '@/lib/errors/alerts';
import { useNavigation } from '@/navigation/useNavigation';
import { RECURRING } from '@common/copy/recurring';
import { useStatementOperations } from '../billSync/useStatementOperations';

interface Props {
  statementId: string;
  name: string;
  /** Signed, as an item has it. */
  amount?: number;
}

/** For a statement whose reported amount is wrong or has yet to come. */
export function ChangeBillAmountScreen({ statementId, name, amount }: Props) {
  const { goBack } = useNavigation();
  const { changeAmount } = useStatementOperations();

  async function save(values: { amount?: number }) {
    // The required field stops an empty submit, so the fallback to 0 mainly satisfies the optional
    // type. goBack waits for the caught promise: should alertUnlessRefused throw, the screen stays
    // open.
    await changeAmount(statementId, values.amount ?? 0).catch(alertUnlessRefused);
    goBack();
  }

  // An item's -120.5 is offered as 120.5. An unknown amount stays undefined, which leaves the
  // field empty rather than filled with 0.
  return (
    <Screen>
      <EditorForm
        submitTitle="Save"
        initialValues={{ amount: amount === undefined ? undefined : Math.abs(amount) }}
        onSubmit={save}
      >
        <RowGroup title={name}>
          <Field.Currency name="amount" label="Statement amount" allowCents required />
        </RowGroup>
        <QelText size="sm" color="secondary" className="px-xl">
          {RECURRING.CREDIT_CARD_NO_CENTS}
        </QelText>
      </EditorForm>
    </Screen>
  );
}
