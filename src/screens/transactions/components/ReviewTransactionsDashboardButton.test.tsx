/*
 * Checks the wording of the count on both sides of 100, and that a double press opens a single
 * review, starting from the first transaction in the answer.
 */
import { fireEvent, screen } from '@testing-library/react-native';
import { Mobile_ReviewTransactionsDashboardButtonDocument as COUNT } from '@common/generated/graphql';
import { answer, renderWithApp } from '@test/renderWithApp';
import { ReviewTransactionsDashboardButton } from './ReviewTransactionsDashboardButton';

test.each([
  [100, '100 remaining'],
  [101, '100+ remaining'],
])('%d waiting read %j, and two quick presses open one review', async (totalCount, subtitle) => {
  const { opened } = await renderWithApp(<ReviewTransactionsDashboardButton />, {
    answers: [answer(COUNT, { allTransactions: { totalCount, results: [{ id: 'first' }] } })],
  });

  const button = await screen.findByText(subtitle);
  // With the clock standing still, the second press surely falls within the guard time, however
  // slow the test runs.
  const now = jest.spyOn(Date, 'now').mockReturnValue(Date.now());
  await fireEvent.press(button);
  await fireEvent.press(button);
  now.mockRestore();

  expect(opened).toMatchObject([{ routeName: 'RapidTransactionReviewScreen', props: { firstTransactionId: 'first' } }]);
});
