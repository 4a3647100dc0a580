/*
 * Renders the recurring card with prepared answers to its query, with nothing due and with one
 * item due. It covers the empty text, the note on items to review, and the day that is handed to
 * the recurring screen.
 */
import { fireEvent, screen } from '@testing-library/react-native';
import { Mobile_GetDashboardUpcomingRecurringTransactionItemsDocument as UPCOMING } from '@common/generated/graphql';
import { answer, renderWithApp } from '@test/renderWithApp';
import { RecurringTransactionsDashboardCard } from './RecurringTransactionsDashboardCard';

test.each([
  [0, null],
  [2, 'Not counted yet: 2 recurring items to review.'],
])('with nothing due and %s found items to review', async (unreviewedCount, note) => {
  await renderWithApp(<RecurringTransactionsDashboardCard />, {
    answers: [
      answer(UPCOMING, { recurringRemainingDue: { amount: 0, unreviewedCount }, recurringTransactionItems: [] }),
    ],
  });
  expect(await screen.findByText('There are no more recurring items in the next 7 days')).toBeOnTheScreen();
  // Without the note, the optional chain gives undefined, which toBe would not take for the null
  // in the table.
  expect(screen.queryByText(/^Not counted/)?.props.children ?? null).toBe(note);
});

test('opens the month of what is due next, which may be the one after this', async () => {
  const stream = { id: 'rent', name: 'Rent', frequency: 'monthly', merchant: { id: 'rent' } };
  const { opened } = await renderWithApp(<RecurringTransactionsDashboardCard />, {
    answers: [
      answer(UPCOMING, {
        recurringRemainingDue: { amount: -900, unreviewedCount: 0 },
        recurringTransactionItems: [{ date: '2027-01-01', amount: -900, stream }],
      }),
    ],
  });
  // The item must have arrived before the press, because the date to open comes from the first
  // item. Until then there is none.
  await screen.findByText('Rent', { includeHiddenElements: true });
  await fireEvent.press(screen.getByRole('button', { name: 'See all that recurs' }));
  expect(opened).toMatchObject([{ routeName: 'Recurring', props: { firstDay: '2027-01-01' } }]);
});
