/*
 * Checks the way from a queried merchant to form values and back to the update input, without
 * rendering anything. The amount loses its sign on the way in and regains it from the type on the
 * way out, so most cases follow a signed number both ways. The input is built by comparing two
 * sets of values, current and opened, and the tests vary one of them to provoke a change.
 */
import { answerDocument } from '@common/mocks/answerDocument';
import { GET_MERCHANT_QUERY } from './documents';
import { editMerchantFormSchema, getEditMerchantInitialValues, transformFormValuesToInput } from './editMerchantValues';

test('one that was recurring before is offered as it was', () => {
  // With no current stream, the values have to come from the former one.
  const { merchant } = answerDocument(GET_MERCHANT_QUERY, {
    merchant: {
      hasActiveRecurringStreams: false,
      recurringTransactionStream: null,
      formerRecurringTransactionStream: { amount: -45, frequency: 'weekly', baseDate: '2026-01-05' },
    },
  });
  const values = getEditMerchantInitialValues(merchant!);
  expect(values).toMatchObject({ isRecurring: false, amount: 45, frequency: 'weekly', baseDate: '2026-01-05' });
  // Just isRecurring differs, yet the whole recurrence is expected: turning it on sends all
  // fields. The 45 becomes -45 again, and isActive is true because there is no current stream that
  // says otherwise.
  expect(transformFormValuesToInput({ ...values, isRecurring: true }, values).recurrence).toEqual({
    isRecurring: true,
    isActive: true,
    amount: -45,
    frequency: 'weekly',
    baseDate: '2026-01-05',
  });
});

test.each([
  [1980.55, 'income'],
  [-20, 'expense'],
  [undefined, 'expense'],
])('a merchant whose latest transaction is %s becomes an %s unless it was something else', (latest, type) => {
  // Gives the initial type for one stream or none, with the latest transaction's amount as the
  // fallback.
  const typeOf = (stream: { amount: number } | null) => {
    const streams = { recurringTransactionStream: stream, formerRecurringTransactionStream: null };
    const { merchant } = answerDocument(GET_MERCHANT_QUERY, { merchant: streams });
    return getEditMerchantInitialValues(merchant!, latest).type;
  };
  // Without a stream the latest amount decides, so 1980.55 gives income. A known -45 outweighs it
  // and gives expense in all three cases.
  expect([typeOf(null), typeOf({ amount: -45 })]).toEqual([type, 'expense']);
});

test.each([
  ['a bill', -45],
  ['an income', 2000],
  ['no amount yet', undefined],
])('a merchant with %s can be saved as it is, and keeps the sign', (_, amount) => {
  const { merchant } = answerDocument(GET_MERCHANT_QUERY, {
    merchant: {
      hasActiveRecurringStreams: true,
      recurringTransactionStream: {
        amount: amount ?? null,
        frequency: 'monthly',
        baseDate: '2026-01-05',
        isActive: true,
      },
    },
  });
  const values = getEditMerchantInitialValues(merchant!);
  // Recurring without an amount doesn't pass the schema; the other two do, since 45 and 2000 are
  // positive once the sign is gone.
  expect(editMerchantFormSchema.isValidSync(values)).toBe(amount !== undefined);
  // Equal values leave the id alone: neither a name nor a recurrence is sent.
  expect(transformFormValuesToInput(values, values)).toEqual({ merchantId: merchant!.id });
  expect(transformFormValuesToInput({ ...values, name: 'Wren' }, values)).toEqual({
    merchantId: merchant!.id,
    name: 'Wren',
  });
  // Here the opened values are the ones altered, so isRecurring goes from false to true and the
  // full recurrence with its signed amount is sent.
  expect(transformFormValuesToInput(values, { ...values, isRecurring: false }).recurrence).toMatchObject({
    isRecurring: true,
    isActive: true,
    amount,
  });
});
