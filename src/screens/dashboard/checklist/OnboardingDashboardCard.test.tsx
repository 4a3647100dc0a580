/*
 * Renders the card twice against mocked answers that differ in a single fact, whether the spending
 * has been reviewed. That shows both that the closing button waits for the last step and that
 * pressing it writes to the dashboard's config.
 */
import { screen, userEvent } from '@testing-library/react-native';
import {
  Common_GetBusinessEntitiesDocument,
  Common_OnboardingChecklistDocument,
  Common_UpdateDashboardConfigDocument as UPDATE_CONFIG,
  GetDashboardConfigDocument,
} from '@common/generated/graphql';
import { answer, renderWithApp } from '@test/renderWithApp';
import { OnboardingDashboardCard } from './OnboardingDashboardCard';

/**
 * Everything else is already done, so this one flag decides whether a step is left.
 */
const checklist = (hasReviewedSpending: boolean) =>
  answer(Common_OnboardingChecklistDocument, {
    hasAccounts: true,
    budgetStatus: { hasBudget: true },
    savingsGoals: [{}],
    goalsV2: [{}],
    householdInvites: [],
    me: {
      name: 'Ada',
      displayName: 'Ada',
      profile: {
        hasReviewedSpending,
        hasSeenCategoriesManagementTour: true,
        completedForecastOnboardingAt: '2026-01-01T12:00:00Z',
        hasSideIncomeOrBusiness: null,
        collaboratesOnFinancesDetailed: null,
      },
    },
  });

/**
 * No business is tracked here, and the profile doesn't say whether there is one. That step is
 * optional then and mustn't hold back the button.
 */
const others = [
  answer(Common_GetBusinessEntitiesDocument, { businessEntities: [] }),
  answer(GetDashboardConfigDocument, { myHousehold: { preferences: { dashboardConfig: null } } }),
];

test('the guide ends with a press once all steps are done, and not before', async () => {
  const { unmount } = await renderWithApp(<OnboardingDashboardCard />, { answers: [checklist(false), ...others] });
  expect(await screen.findByText('Review your spending')).toBeOnTheScreen();
  expect(screen.queryByRole('button', { name: 'Done' })).toBeNull();
  // The first card has to go before the second render, or the queries on the screen could find its
  // content.
  await unmount();

  const { requestsOf } = await renderWithApp(<OnboardingDashboardCard />, { answers: [checklist(true), ...others] });
  await userEvent.press(await screen.findByRole('button', { name: 'Done' }));
  // One press makes one write, which is the one that hides the guide.
  expect(requestsOf(UPDATE_CONFIG)).toHaveLength(1);
});
