/*
 * Drives the whole review screen against canned answers and checks both what it shows and which
 * requests it sends. The tests share the two sample streams, the gym first and then the card's
 * bill.
 */
import { screen, userEvent, waitFor } from '@testing-library/react-native';
import {
  Common_GetRecurringStreamsDocument as GET_RECURRING_STREAMS,
  Common_MarkAsNotRecurringDocument as MARK_STREAM_AS_NOT_RECURRING,
  Common_ReviewStreamDocument as REVIEW_STREAM,
} from '@common/generated/graphql';
import { answer, renderWithApp } from '@test/renderWithApp';
import { RecurringReviewScreen } from './RecurringReviewScreen';
import { PENDING_STREAMS } from './review.fixtures';

/**
 * Waits for the title with the count, so that a test starts with the cards loaded and not on the
 * loading area.
 */
async function openReview() {
  const app = await renderWithApp(<RecurringReviewScreen />, {
    answers: [
      answer(GET_RECURRING_STREAMS, { recurringTransactionStreams: PENDING_STREAMS }),
      answer(REVIEW_STREAM, { reviewRecurringStream: { errors: null } }),
      answer(MARK_STREAM_AS_NOT_RECURRING, { markStreamAsNotRecurring: { success: true, errors: null } }),
    ],
  });
  await screen.findByText('2 to review');
  return app;
}

const press = (name: string) => userEvent.press(screen.getByRole('button', { name }));

test('an approval sends the values on the card, and its undo the earlier ones', async () => {
  const { requestsOf } = await openReview();
  const amount = screen.getByLabelText('Recurring amount');
  await userEvent.clear(amount);
  await userEvent.type(amount, '70');
  await press('Approve');
  await screen.findByText('1 to review');

  await press('Undo');
  await screen.findByText('2 to review');
  // The title can be back at two before the second request is out, hence the wait. The typed 70 is
  // sent as -70, because the type is still an expense, and the undo sends the stream's own -64.
  await waitFor(() => expect(requestsOf(REVIEW_STREAM)).toHaveLength(2));
  expect(requestsOf(REVIEW_STREAM)).toMatchObject([
    { input: { streamId: 'gym', reviewStatus: 'approved', amount: -70, frequency: 'monthly' } },
    { input: { streamId: 'gym', reviewStatus: 'pending', amount: -64, frequency: 'monthly' } },
  ]);
});

test('a refused decision brings the card back, with nothing to undo', async () => {
  const { setAnswer, requestsOf } = await openReview();
  setAnswer(
    answer(MARK_STREAM_AS_NOT_RECURRING, { markStreamAsNotRecurring: { success: false, errors: { message: 'No' } } }),
  );
  await press('Not recurring');
  // The request has to be awaited first: '2 to review' was already on the screen before the press,
  // so looking for it alone could pass too early.
  await waitFor(() => expect(requestsOf(MARK_STREAM_AS_NOT_RECURRING)).toEqual([{ streamId: 'gym' }]));
  await screen.findByText('2 to review');
  expect(screen.getByRole('button', { name: 'Undo' })).toBeDisabled();
});

test('a bill follows its statement, and leaves its unknown amount out', async () => {
  const { requestsOf } = await openReview();
  // Turning the gym down goes through the other mutation, which leaves the bill's approval as the
  // only review request. Both decisions still count towards the two in the closing words.
  await press('Not recurring');
  await screen.findByText('1 to review');
  await press('Approve');
  await screen.findByText('You reviewed 2 recurring items.');
  expect(requestsOf(REVIEW_STREAM)).toMatchObject([{ input: { streamId: 'card', dayOfTheMonth: 'statement' } }]);
  // Checked on its own, since toMatchObject says nothing about fields that aren't listed.
  expect(requestsOf(REVIEW_STREAM)[0]?.input.amount).toBeUndefined();
});
