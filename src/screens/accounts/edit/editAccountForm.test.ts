/*
 * Checks, from one closed account, which fields an edit sends and which values the form accepts.
 */
import { EditAccountFormFieldsFragmentDoc } from '@common/generated/graphql';
import { answerDocument } from '@common/mocks/answerDocument';
import {
  editAccountValidationSchema,
  getEditAccountValues,
  getUpdateAccountInput,
  type EditAccountValues,
} from './editAccountForm';

/**
 * The stream is there so that the form gets a bill, which the case with a changed day builds on.
 */
const closed = getEditAccountValues(
  answerDocument(EditAccountFormFieldsFragmentDoc, {
    displayName: 'Wallet',
    type: { name: 'depository' },
    subtype: { name: 'other' },
    includeInNetWorth: true,
    deactivatedAt: '2024-03-03',
    ownedByUser: { id: 'sam' },
    creditReportLiabilityAccount: { recurringTransactionStream: { dayOfTheMonth: null, isActive: true } },
  }),
);

// Fields that end up the same are not sent, as with the padded name. A new type takes the
// unchanged subtype along, while the group is never sent. A bill missing from the values sends no
// recurrence.
test.each<[Partial<EditAccountValues>, object]>([
  [{ name: ' Wallet ' }, {}],
  [{ hideInNetWorth: true }, { includeInNetWorth: false }],
  [{ ownerUser: null }, { ownerUserId: null }],
  [{ accountStatus: false }, { deactivatedAt: null }],
  [
    { group: 'liability', type: 'loan' },
    { type: 'loan', subtype: 'other' },
  ],
  [{ bill: { ...closed.bill!, dayOfTheMonth: '7' } }, { recurrence: { dayOfTheMonth: '7' } }],
  [{ bill: undefined }, {}],
])('%j is sent as %j', (changes, input) => {
  expect(getUpdateAccountInput('1', { ...closed, ...changes }, closed)).toEqual({ id: '1', ...input });
});

// The closing date is required only while accountStatus is true, so null fails for the closed
// account and passes once it is open. A null subtype is what a change of side leaves behind.
test.each<[Partial<EditAccountValues>, boolean]>([
  [{ deactivatedAt: null }, false],
  [{ deactivatedAt: null, accountStatus: false }, true],
  [{ subtype: null }, false],
  [{ name: '  ' }, false],
])('%j is valid: %j', (changes, isValid) => {
  expect(editAccountValidationSchema.isValidSync({ ...closed, ...changes })).toBe(isValid);
});
