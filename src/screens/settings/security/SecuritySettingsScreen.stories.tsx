/*
 * Shows the security settings in the catalogue with canned answers for the two queries the screen
 * waits for. Without either of them it would stay on its skeleton.
 */
import type { Meta, StoryObj } from '@storybook/react-native';
import { withMocks } from '@/catalogue/withMocks';
import { withModalContext } from '@/catalogue/withModalContext';
import { GET_SUPPORT_TEAM } from '@/screens/support/useSupportTeam';
import { Common_GetMeDocument } from '@common/generated/graphql';
import { mockAnswer } from '@common/mocks/answerDocument';
import { SecuritySettingsScreenRoute } from '../routes';

/**
 * With these values the password row reads "Change password", the badge reads "On", no row asks
 * for a code, and the support switch is off.
 */
const ADA = {
  id: 'ada',
  email: 'ada@example.com',
  hasPassword: true,
  hasMfaOn: true,
  externalAuthProviderNames: [],
  pendingEmailUpdateVerification: null,
  activeSupportAccountAccessGrant: null,
};

const meta = {
  component: SecuritySettingsScreenRoute,
  parameters: { layout: 'fullscreen' },
  decorators: [
    withMocks([
      mockAnswer(Common_GetMeDocument, { me: ADA }),
      mockAnswer(GET_SUPPORT_TEAM, { contactFormData: { canSeeAccounts: true } }),
    ]),
    withModalContext,
  ],
} satisfies Meta;
export default meta;

export const Default: StoryObj = {};
