/*
 * Drives the form through its buttons and checks which mutations go out, what the caller hears and
 * when the screen closes. A shared helper brings the form to the state where the transaction
 * exists but its tags were refused, and two tests go on from there, one by pressing again and one
 * by leaving. The last two render the screen themselves, for a transaction that is split at once
 * and for a missing amount.
 */
import { screen, userEvent, waitFor } from '@testing-library/react-native';
import { Alert } from 'react-native';
import { GENERAL_ERROR_MESSAGE } from '@common/copy/general';
import { Common_CreateTransactionMutationDocument, Mobile_SetTransactionTagsDocument } from '@common/generated/graphql';
import { OWNERSHIP_SHARED_VALUE } from '@common/lib/ownershipSet';
import { answer, renderWithApp } from '@test/renderWithApp';
import { AddTransactionScreen } from './AddTransactionScreen';

/**
 * Fills each required field except the amount, so a form that gets only these fails on the amount
 * alone.
 */
const FIELDS = {
  accountId: 'wallet',
  merchantName: 'Bakery',
  categoryId: 'food',
  date: '2026-02-15',
  retailTransactionId: 'receipt',
};

async function addWithFailingTags() {
  const onDone = jest.fn();
  // `spyOn` hands back the existing spy when the method is already spied on, so calls from an
  // earlier test are cleared before these are counted.
  const alert = jest.spyOn(Alert, 'alert').mockClear();
  const initialValues = { ...FIELDS, amount: 25, ownerUserId: OWNERSHIP_SHARED_VALUE, tagIds: ['trip'] };
  const app = await renderWithApp(<AddTransactionScreen initialValues={initialValues} onDone={onDone} />, {
    answers: [
      answer(Common_CreateTransactionMutationDocument, {
        createTransaction: { transaction: { id: 'new', tags: [{ id: 'given-by-rule' }], splitTransactions: [] } },
      }),
      answer(Mobile_SetTransactionTagsDocument, { setTransactionTags: { errors: { message: 'No.' } } }),
    ],
  });
  await userEvent.press(screen.getByRole('button', { name: 'Add Transaction' }));
  // The button gets this title only after the failed tags have been recorded, so the checks below
  // run once the failure has been handled.
  await screen.findByRole('button', { name: 'Save Tags' });

  expect(alert.mock.calls.map(([title]) => title)).toEqual([GENERAL_ERROR_MESSAGE]);
  expect(onDone).not.toHaveBeenCalled();
  return { ...app, onDone };
}

describe('when the transaction was made but its tags were not saved', () => {
  test('the other fields are locked, and the next press repeats only the tags', async () => {
    const { setAnswer, requestsOf, onDone, close, unmount } = await addWithFailingTags();
    expect(screen.getByLabelText('Amount')).toBeDisabled();
    expect(screen.getByRole('button', { name: /Category/ })).toBeDisabled();

    setAnswer(answer(Mobile_SetTransactionTagsDocument, {}));
    await userEvent.press(screen.getByRole('button', { name: 'Save Tags' }));
    await waitFor(() => expect(close).toHaveBeenCalled());
    // The form still remembers the failed tags here, so unmounting also checks that the caller is
    // not told a second time.
    await unmount();

    // Two presses led to one creation. The 25 goes out as -25 because a debit is the default, the
    // shared owner becomes null, and the tags are not part of this input.
    expect(requestsOf(Common_CreateTransactionMutationDocument)).toEqual([
      { input: { ...FIELDS, amount: -25, ownerUserId: null, shouldUpdateBalance: true } },
    ]);
    // Index 1 is the repeated request: the tag the transaction already had comes first, then the
    // chosen one.
    expect(requestsOf(Mobile_SetTransactionTagsDocument)[1]).toEqual({
      input: { transactionId: 'new', tagIds: ['given-by-rule', 'trip'] },
    });
    expect(onDone.mock.calls).toEqual([['new']]);
  });

  test('closing the form still tells the caller', async () => {
    const { unmount, onDone } = await addWithFailingTags();
    await unmount();
    expect(onDone.mock.calls).toEqual([['new']]);
  });
});

test('one that a rule has split at once has its tags on the parts', async () => {
  const parts = ['one', 'two'].map((id) => ({ id, tags: [] }));
  const { requestsOf, close } = await renderWithApp(
    <AddTransactionScreen initialValues={{ ...FIELDS, amount: 25, tagIds: ['trip'] }} />,
    {
      answers: [
        answer(Common_CreateTransactionMutationDocument, {
          createTransaction: { transaction: { id: 'new', splitTransactions: parts } },
        }),
      ],
    },
  );
  await userEvent.press(screen.getByRole('button', { name: 'Add Transaction' }));
  await waitFor(() => expect(close).toHaveBeenCalled());
  // Each part gets its own request, and the transaction `new` itself gets none.
  expect(requestsOf(Mobile_SetTransactionTagsDocument)).toEqual(
    ['one', 'two'].map((transactionId) => ({ input: { transactionId, tagIds: ['trip'] } })),
  );
});

test('one without an amount is not added', async () => {
  const { requestsOf } = await renderWithApp(<AddTransactionScreen initialValues={FIELDS} />);
  await userEvent.press(screen.getByRole('button', { name: 'Add Transaction' }));
  expect(await screen.findByRole('alert')).toHaveTextContent(/^Amount/);
  expect(requestsOf(Common_CreateTransactionMutationDocument)).toEqual([]);
});
