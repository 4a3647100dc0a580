/*
 * Puts the Getting Started card into the catalogue at chosen stages of progress. Two controls, a
 * number of completed steps and a mobile sign-up switch, are turned into one set of mocked
 * answers, and the card works out its rows, counts and title from these as it would from a server.
 * The stories differ only in their args, which are laid over the defaults in the meta object.
 */
import type { Meta, StoryObj } from '@storybook/react-native';
import { ScrollView } from 'react-native';
import { StorybookMockedProvider } from '@/catalogue/StorybookMockedProvider';
import {
  Common_GetBusinessEntitiesDocument,
  Common_LegacyGoalsMigrationQueryDocument,
  Common_OnboardingChecklistDocument,
  Common_UserDevicesUsageDocument,
  GetDashboardConfigDocument,
} from '@common/generated/graphql';
import { mockAnswer } from '@common/mocks/answerDocument';
import type { DashboardWidgetProps } from '../widgetHelpers';
import { OnboardingDashboardCard } from './OnboardingDashboardCard';

/**
 * The last two fields only steer the mocks. The card itself is given nothing but
 * shouldUseMockData.
 */
type Args = DashboardWidgetProps & { completedSteps: number; signedUpOnMobile: boolean };

/**
 * Both lists of goals are filled together, so the goal step is ticked whichever of them the card
 * reads. The devices' usage is one object in two answers, so these can't contradict each other
 * about the same user.
 */
function getMocks({ completedSteps, signedUpOnMobile }: Args) {
  // Steps fill up in a fixed order: with completedSteps at 2, the tests for 1 and 2 hold, so there
  // are accounts and reviewed spending, but no categories tour, budget or goal.
  const isDone = (step: number) => completedSteps >= step;
  // The desktop step is listed only once it is done.
  const userDevicesUsage = { hasSignedUpOnMobileApp: signedUpOnMobile, hasLoggedInOnDesktop: signedUpOnMobile };
  const profile = {
    hasReviewedSpending: isDone(2),
    hasSeenCategoriesManagementTour: isDone(3),
    completedForecastOnboardingAt: isDone(5) ? '2025-01-15T12:00:00Z' : null,
    hasSideIncomeOrBusiness: null,
    collaboratesOnFinancesDetailed: null,
  };
  return [
    mockAnswer(Common_OnboardingChecklistDocument, {
      hasAccounts: isDone(1),
      budgetStatus: { hasBudget: isDone(4) },
      savingsGoals: isDone(5) ? [{}] : [],
      goalsV2: isDone(5) ? [{}] : [],
      householdInvites: [],
      me: { id: 'user-1', name: 'Alex Morgan', displayName: 'Alex', profile, userDevicesUsage },
    }),
    mockAnswer(Common_UserDevicesUsageDocument, { me: { id: 'user-1', userDevicesUsage } }),
    mockAnswer(Common_GetBusinessEntitiesDocument, { businessEntities: isDone(5) ? [{}] : [] }),
    mockAnswer(Common_LegacyGoalsMigrationQueryDocument, {
      legacyGoalsMigrationData: [],
      debtAccounts: [],
      migratedToSavingsGoals: true,
    }),
    mockAnswer(GetDashboardConfigDocument, { myHousehold: { preferences: { dashboardConfig: null } } }),
  ];
}

const meta = {
  component: OnboardingDashboardCard,
  args: { completedSteps: 0, signedUpOnMobile: false },
  argTypes: {
    completedSteps: { control: { type: 'range', min: 0, max: 6, step: 1 } },
    signedUpOnMobile: { control: 'boolean' },
  },
  // The key changes with every change of the controls, so the provider is mounted afresh with the
  // new mocks instead of keeping answers that it already gave.
  render: (args) => (
    <StorybookMockedProvider key={JSON.stringify(args)} mocks={getMocks(args)}>
      <ScrollView contentContainerClassName="bg-background-page p-md">
        <OnboardingDashboardCard shouldUseMockData={args.shouldUseMockData} />
      </ScrollView>
    </StorybookMockedProvider>
  ),
} satisfies Meta<Args>;
export default meta;

type Story = StoryObj<Args>;

/** Nothing is known of the household yet, so all steps show. */
export const Default: Story = { args: { shouldUseMockData: true } };
export const PartiallyCompleted: Story = { args: { completedSteps: 2 } };
/**
 * Five is enough, as that threshold brings the goal, the forecast and the business at once.
 */
export const AllCompleted: Story = { args: { completedSteps: 5 } };
/**
 * The switch sets both the mobile sign-up and the desktop login, and the desktop step needs the
 * two of them to be listed.
 */
export const WithTryDesktopItem: Story = { args: { completedSteps: 1, signedUpOnMobile: true } };
