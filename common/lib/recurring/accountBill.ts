/*
 * Translates the synced bill of an account into the strings its form edits, and the edited form
 * back into the fields of the account's update. The two directions differ in one point: the
 * stream's id goes into the form but is not sent back.
 */
import type { AccountRecurringFieldsInput } from '@common/generated/graphql';

import { USE_STATEMENT_DUE_DATE_VALUE } from '../../rules/recurring';
import type { Maybe } from '../guards';
import { RecurringStatusFormValues } from './streams';

interface BillStream {
  id: string;
  dayOfTheMonth?: Maybe<number>;
  isActive: boolean;
  defaultPaymentAccount?: Maybe<{ id: string }>;
  defaultPaymentCategory?: Maybe<{ id: string }>;
}

/** The synced bill of a card or loan, as the account's form edits it. */
export interface BillFormValues {
  streamId: string;
  /** `USE_STATEMENT_DUE_DATE_VALUE`, or a day from "1" to "31". */
  dayOfTheMonth: string;
  isActive: string;
  defaultPaymentAccountId?: string;
  defaultPaymentCategoryId?: string;
}

/**
 * A stream without a day gets the statement's value instead, so the form has a choice to show. No
 * stream gives no form values.
 */
export const getBillFormValues = (stream: Maybe<BillStream>): BillFormValues | undefined =>
  stream
    ? {
        streamId: stream.id,
        dayOfTheMonth: String(stream.dayOfTheMonth ?? USE_STATEMENT_DUE_DATE_VALUE),
        isActive: stream.isActive ? RecurringStatusFormValues.Active : RecurringStatusFormValues.Canceled,
        defaultPaymentAccountId: stream.defaultPaymentAccount?.id,
        defaultPaymentCategoryId: stream.defaultPaymentCategory?.id,
      }
    : undefined;

/**
 * The day and the default ids pass through unchanged. Any status other than the active one is sent
 * as false.
 */
export const getRecurrenceFields = ({
  streamId: _streamId,
  isActive,
  ...values
}: BillFormValues): AccountRecurringFieldsInput => ({
  ...values,
  isActive: isActive === RecurringStatusFormValues.Active,
});
