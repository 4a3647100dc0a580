/*
 * Edits the recurring bill tied to an account, as part of a surrounding form. The status picker
 * binds to the form by name, while the other rows open a modal and give it a setter from
 * handleChangeField for one path under "bill". The form holds only ids for the paying account and
 * the category, so two hooks look up what to display. The last action marks the bill as not
 * recurring on its own, apart from those edits, and then clears it from the form.
 */
import type { RecurringStreamReviewStatus } from '@common/generated/graphql';
import type { Maybe } from '@common/lib/guards';
import type { BillFormValues } from '@common/lib/recurring/accountBill';
import { formatDueDate, getLastStatementDueDateDay } from '@common/lib/recurring/dueDates';
import { RECURRING_STATUS_OPTIONS } from '@common/lib/recurring/streams';
import { PAYER_TYPES } from '@common/rules/accountTypes';
import { Field } from '@/components/forms/Field';
import { useFormContext } from '@/components/forms/FormContext';
import { InputRow } from '@/components/forms/InputRow';
import { RowGroup } from '@/components/forms/RowGroup';
import { useLoading } from '@/lib/hooks/useLoading';
import { useNavigation } from '@/navigation/useNavigation';
import { SelectAccountScreenRoute } from '../routes';
import { SelectBudgetCategoryScreenRoute } from '@/screens/categories/routes';
import { useGetCategory } from '@/screens/categories/shared/useGetCategory';
import { useMarkAsNotRecurring } from '@/screens/merchants/shared/useMarkAsNotRecurring';
import { useGetAccount } from '../shared/useGetAccount';
import { AccountSettingsAction } from './AccountSettingsAction';

type Props = {
  bill: BillFormValues;
  reviewStatus?: RecurringStreamReviewStatus;
  lastStatement: Maybe<{ dueDate: string }>;
};

/**
 * Kept outside the component so each render passes the same object. The spread makes a fresh array
 * from the shared list of types.
 */
const PAYER_FILTERS = { accountTypes: [...PAYER_TYPES] };

/** The bill that the credit report brings for this card or loan. */
export function AccountRecurringFields({ bill, reviewStatus, lastStatement }: Props) {
  const { showModal, showModalByName } = useNavigation();
  const { handleChangeField } = useFormContext();
  // Resolves the stored id to an account for its name. The row shows a loading state until that is
  // done.
  const paymentAccount = useGetAccount(bill.defaultPaymentAccountId);
  const paymentCategory = useGetCategory(bill.defaultPaymentCategoryId);
  const markAsNotRecurring = useMarkAsNotRecurring();
  // Worked out once and used twice, so the row's text and the date modal start from the same
  // statement day.
  const lastStatementDueDateDay = getLastStatementDueDateDay(lastStatement);

  // useLoading supplies the flag that keeps the action's button pending while this runs.
  const [isMarking, mark] = useLoading(async () => {
    // A setter for the whole bill, unlike the rows below, which each set one field of it.
    const setBill = handleChangeField('bill');
    const isMarked = await markAsNotRecurring({
      streamId: bill.streamId,
      isCard: true,
      reviewStatus,
      // Puts back the bill this call closed over. By then the form's own copy has been cleared, so
      // it couldn't be read from there.
      onUndone: () => setBill(bill),
    });
    // Its settings went with it.
    if (isMarked) setBill(undefined);
  });

  // Each modal row passes on the current value where its modal takes one, and the setter writes
  // the choice straight into the form, so the rows keep no state of their own.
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
            accountFilters: PAYER_FILTERS,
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
