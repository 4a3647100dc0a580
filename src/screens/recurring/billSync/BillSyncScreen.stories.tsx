/*
 * Shows the bill sync screen in three states, each set by the mocked answer to the credit report
 * query, not by props.
 */
import type { Meta, StoryObj } from '@storybook/react-native';
import { withMocks } from '@/catalogue/withMocks';
import { withModalContext } from '@/catalogue/withModalContext';
import { OnboardingStatus } from '@common/generated/graphql';
import { mockAnswer } from '@common/mocks/answerDocument';
import { BillSyncScreen } from './BillSyncScreen';
import { GET_SPINWHEEL_CREDIT_REPORT } from './documents';

/**
 * The approved status keeps these cards out of the count of bills to review.
 */
const card = (id: string, name: string) => ({
  id,
  name,
  logoUrl: null,
  liabilityType: 'credit_card',
  termsFrequency: 'MONTHLY',
  recurringTransactionStream: { id, reviewStatus: 'approved' as const },
});

/**
 * One card has an account and the other has none, so both forms of the row appear once the link is
 * active.
 */
const withLink = (onboardingStatus: OnboardingStatus, onboardingErrorMessage: string | null = null) =>
  withMocks([
    mockAnswer(GET_SPINWHEEL_CREDIT_REPORT, {
      spinwheelUser: { onboardingStatus, onboardingErrorMessage, isBillSyncTrackingEnabled: true },
      creditReportLiabilityAccounts: [
        { ...card('1', 'Everyday Rewards Card'), account: { id: 'a1', displayName: 'Rewards' } },
        { ...card('2', 'Travel Card'), account: null },
      ],
    }),
  ]);

const meta = {
  component: BillSyncScreen,
  parameters: { layout: 'fullscreen' },
  decorators: [withModalContext],
} satisfies Meta<typeof BillSyncScreen>;
export default meta;

type Story = StoryObj<typeof meta>;

export const Connected: Story = { decorators: [withLink(OnboardingStatus.ACTIVE)] };
/**
 * A null user has no status, which gives the introduction without an error.
 */
export const NotConnected: Story = {
  decorators: [withMocks([mockAnswer(GET_SPINWHEEL_CREDIT_REPORT, { spinwheelUser: null })])],
};
/**
 * The message matches the fraud text, so that banner wins over the generic error this status also
 * sets.
 */
export const Refused: Story = {
  decorators: [withLink(OnboardingStatus.INACTIVE_ERROR, 'Fraudulent credit report detected')],
};
