/*
 * Shows the credit score modal in the catalogue through its route component, with the household
 * query answered by an empty object and a modal context around it.
 */
import type { Meta, StoryObj } from '@storybook/react-native';
import { withMocks } from '@/catalogue/withMocks';
import { withModalContext } from '@/catalogue/withModalContext';
import { HOUSEHOLD_MEMBERS_QUERY } from '@/screens/household/shared/useHouseholdUsers';
import { mockAnswer } from '@common/mocks/answerDocument';
import { CreditScoreDashboardEnableModalRoute } from './routes';

const meta = {
  component: CreditScoreDashboardEnableModalRoute,
  decorators: [withMocks([mockAnswer(HOUSEHOLD_MEMBERS_QUERY, {})]), withModalContext],
} satisfies Meta;
export default meta;

export const Default: StoryObj = {};
