import { Common_MarkAsNotRecurringDocument as MARK_STREAM_AS_NOT_RECURRING } from '@common/generated/graphql';
import type { Maybe } from '@common/lib/guards';
import type { BillFormValues } from '@common/lib/recurring/accountBill';
import { formatDueDate, getLastStatementDueDateDay } from '@common/lib/recurring/dueDates';
import { RECURRING_STATUS_OPTIONS } from '@common/lib/recurring/streams';
import { Field } from '@/components/forms/Field';
import { useFormContext } from '@/components/forms/FormContext';
import { InputRow } from '@/components/forms/InputRow';
import { RowGroup } from '@/components/forms/RowGroup';
import { QelToast } from '@/components/qel/QelToast';
import { useToast } from '@/components/qel/useToast';
import { alertFailedWrite } from '@/lib/errors/alerts';
import { useWrite } from '@/lib/graphQl/useWrite';
import { useLoading } from '@/lib/hooks/useLoading';
import { useNavigation } from '@/navigation/useNavigation';
import { SelectAccountScreenRoute } from '../routes';
import { SelectBudgetCategoryScreenRoute } from '@/screens/categories/routes';
import { useGetCategory } from '@/screens/categories/shared/useGetCategory';
import { useGetAccount } from '../shared/useGetAccount';
import { AccountSettingsAction } from './AccountSettingsAction';

type Props = { bill: BillFormValues; lastStatement: Maybe<{ dueDate: string }> };

/** The bill that the credit report brings for this card or loan. */
export function AccountRecurringFields({ bill, lastStatement }: Props) {
  const { showModal, showModalByName } = useNavigation();
  const { handleChangeField } = useFormContext();
  const paymentAccount = useGetAccount(bill.defaultPaymentAccountId);
  const paymentCategory = useGetCategory(bill.defaultPaymentCategoryId);
  const toast = useToast(QelToast);
  const markAsNotRecurring = useWrite(MARK_STREAM_AS_NOT_RECURRING);
  const lastStatementDueDateDay = getLastStatementDueDateDay(lastStatement);

  const [isMarking, mark] = useLoading(async () => {
    try {
      await markAsNotRecurring({ streamId: bill.streamId });
    } catch (error) {
      return alertFailedWrite(error);
    }
    // Its settings went with it.
    handleChangeField('bill')(undefined);
    toast.open({
      variant: 'success',
      title: 'Marked as not recurring',
      description: 'Its bills no longer show on your recurring calendar.',
    });
  });

  return (
    <RowGroup title="Recurring bill">
      <Field.Picker name="bill.isActive" label="Status" options={RECURRING_STATUS_OPTIONS} />
      <InputRow.Button
        showDivider
        title="Payment due date"
        value={formatDueDate(bill.dayOfTheMonth, lastStatementDueDateDay)}
        onPress={() =>
          showModalByName('SelectDueDate', {
            value: bill.dayOfTheMonth,
            lastStatementDueDateDay,
            onSelect: handleChangeField('bill.dayOfTheMonth'),
          })
        }
      />
      <InputRow.Button
        showDivider
        title="Paid from"
        placeholder="Not set"
        loading={paymentAccount.isLoading}
        value={paymentAccount.account?.displayName}
        onPress={() =>
          showModal(SelectAccountScreenRoute, {
            accountId: bill.defaultPaymentAccountId,
            onSelect: handleChangeField('bill.defaultPaymentAccountId'),
          })
        }
      />
      <InputRow.Button
        showDivider
        title="Payment category"
        placeholder="Not set"
        value={paymentCategory.category && `${paymentCategory.category.icon} ${paymentCategory.category.name}`}
        onPress={() =>
          showModal(SelectBudgetCategoryScreenRoute, {
            onSelectCategory: handleChangeField('bill.defaultPaymentCategoryId'),
          })
        }
      />
      <AccountSettingsAction
        title="Not a regular bill?"
        subtitle="Takes it off your recurring calendar, and keeps the account as it is."
        buttonLabel="Mark as not recurring"
        pending={isMarking}
        onPress={() => void mark()}
      />
    </RowGroup>
  );
}
