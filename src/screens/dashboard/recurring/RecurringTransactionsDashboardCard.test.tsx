import { screen } from '@testing-library/react-native';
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
  expect(screen.queryByText(/^Not counted/)?.props.children ?? null).toBe(note);
});
