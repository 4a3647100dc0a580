/*
 * Renders the review card for a member who joined last month and left a review unfinished there.
 * It checks that the arrows stop at that month and that the review opens with the month's dates
 * and the unfinished checkin.
 */
import { screen, userEvent, waitFor } from '@testing-library/react-native';
import { DateTime } from 'luxon';
import { Mobile_ReviewDashboardQueryDocument as QUERY } from '@common/generated/graphql';
import { toISODate } from '@common/lib/dates';
import { answer, renderWithApp } from '@test/renderWithApp';
import { ReviewDashboardCard } from './ReviewDashboardCard';

/**
 * Counted from today, since the card itself compares months with the current date.
 */
const lastMonth = DateTime.now().startOf('month').minus({ months: 1 });

/**
 * The member joins on the 4th, not the 1st, so the test also covers that the card goes by the
 * month of joining and not by the day.
 */
const renderCard = () => {
  const checkin = { id: '7', reviewStartDate: toISODate(lastMonth), lastPageIndexViewed: 2, completedAt: null };
  return renderWithApp(<ReviewDashboardCard />, {
    answers: [
      answer(QUERY, {
        me: { createdAt: lastMonth.plus({ days: 3 }).toISO() },
        reviewCheckinsByMonth: [
          { reviewStartDate: toISODate(lastMonth), inProgressCheckin: checkin, completedCheckins: [] },
        ],
      }),
    ],
  });
};

test('goes back to the month in which its member joined, and resumes what was left there', async () => {
  const { opened } = await renderCard();
  // The card formats its title in en-US too, so the two match under any default locale.
  const name = lastMonth.toFormat('MMMM y', { locale: 'en-US' });
  await screen.findByText(/^(Resume|View progress)$/);
  // In the first days of a month, the card opens on the one before.
  if (!screen.queryByText(name)) await userEvent.press(screen.getByRole('button', { name: 'Previous month' }));
  // In the month of joining, the arrow gets no handler and an empty view takes its place.
  expect(screen.queryByRole('button', { name: 'Previous month' })).toBeNull();

  await userEvent.press(screen.getByRole('button', { name: 'Resume' }));
  await waitFor(() => expect(opened).toHaveLength(1));
  // For a past month, the end is that month's last day. For the current one it would be today.
  expect(opened[0]).toMatchObject({
    routeName: 'ReviewScreen',
    props: {
      startDate: toISODate(lastMonth),
      endDate: toISODate(lastMonth.endOf('month')),
      checkin: { id: '7', lastPageIndexViewed: 2 },
      source: 'dashboard_widget_review',
    },
  });
});
