import { isEmptyObject } from 'es-toolkit';
import { boolean, number, object, string } from 'yup';
import { getChanges } from '@/components/forms/getChanges';
import type { Mobile_GetEditMerchantQuery, UpdateMerchantInput } from '@common/generated/graphql';
import type { Maybe } from '@common/lib/guards';
import { getAmountWithSign, getInitialType, RecurringStatusFormValues } from '@common/lib/recurring/streams';
import { DEFAULT_REQUIRED_MESSAGE } from '@common/rules/texts';

export type EditedMerchant = NonNullable<Mobile_GetEditMerchantQuery['merchant']>;

export interface EditMerchantValues {
  merchantId: string;
  name: string;
  isRecurring: boolean;
  frequency?: Maybe<string>;
  type: string;
  baseDate?: Maybe<string>;
  /** Without the sign that the type gives it. */
  amount?: Maybe<number>;
  isActive: string;
}

type Stream = NonNullable<EditedMerchant['recurringTransactionStream']>;

/** The merchant as if this were its only recurring item. */
export function chooseStream(
  merchant: EditedMerchant,
  streams: Stream[],
  streamId: string | undefined,
): EditedMerchant {
  if (streamId && streamId === merchant.formerRecurringTransactionStream?.id) {
    return { ...merchant, recurringTransactionStream: null, hasActiveRecurringStreams: false };
  }
  const stream = streams.find(({ id }) => id === streamId);
  if (!stream) return merchant;
  return { ...merchant, recurringTransactionStream: stream, hasActiveRecurringStreams: stream.isActive };
}

export interface OtherStream extends Omit<Stream, '__typename'> {
  /** Marked as not recurring, or still to be reviewed. */
  isOff?: boolean;
}

/** What else there is of a merchant that has something recurring. What was switched off can be switched on again. */
export function listOtherStreams(
  { formerRecurringTransactionStream: former }: EditedMerchant,
  streams: Stream[],
  editedId: string | undefined,
): OtherStream[] {
  const all = [...streams, ...(former && streams.length > 0 ? [{ ...former, isActive: false, isOff: true }] : [])];
  return all.filter(({ id }) => id !== editedId);
}

/** One that was never recurring is expected to go on as its latest transaction was: a salary is no expense. */
export function getEditMerchantInitialValues(
  {
    id,
    name,
    hasActiveRecurringStreams,
    recurringTransactionStream: stream,
    formerRecurringTransactionStream: former,
  }: EditedMerchant,
  latestAmount?: number,
): EditMerchantValues {
  const known = stream ?? former;
  return {
    merchantId: id,
    name,
    isRecurring: !!stream && !!hasActiveRecurringStreams,
    frequency: known?.frequency,
    type: getInitialType(known?.amount ?? latestAmount),
    baseDate: known?.baseDate,
    amount: known?.amount && Math.abs(known.amount),
    isActive: stream?.isActive === false ? RecurringStatusFormValues.Canceled : RecurringStatusFormValues.Active,
  };
}

const getRecurrence = (values: EditMerchantValues) => ({
  isRecurring: values.isRecurring,
  frequency: values.frequency,
  baseDate: values.baseDate,
  amount: getAmountWithSign(values.amount, values.type),
  isActive: values.isActive === RecurringStatusFormValues.Active,
});

/** A merchant that becomes recurring gets all of it, since there may be nothing yet to change. */
export function transformFormValuesToInput(
  values: EditMerchantValues,
  opened: EditMerchantValues,
): UpdateMerchantInput {
  const whole = getRecurrence(values);
  const recurrence = getChanges(whole, getRecurrence(opened));
  return {
    merchantId: values.merchantId,
    ...getChanges({ name: values.name.trim() }, { name: opened.name }),
    ...(!isEmptyObject(recurrence) && { recurrence: recurrence.isRecurring ? whole : recurrence }),
  };
}

export const editMerchantFormSchema = object({
  name: string().trim().required(DEFAULT_REQUIRED_MESSAGE),
  isRecurring: boolean().required(DEFAULT_REQUIRED_MESSAGE),
  frequency: string()
    .nullable()
    .when('isRecurring', { is: true, then: (schema) => schema.required(DEFAULT_REQUIRED_MESSAGE) }),
  baseDate: string()
    .nullable()
    .when('isRecurring', { is: true, then: (schema) => schema.required(DEFAULT_REQUIRED_MESSAGE) }),
  amount: number()
    .nullable()
    .when('isRecurring', {
      is: true,
      then: (schema) => schema.required(DEFAULT_REQUIRED_MESSAGE).positive('This field must be positive'),
    }),
});
