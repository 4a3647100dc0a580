/*
 * Shows the display settings in the catalogue with mocked server answers. Collaboration tools are
 * on, without which the ownership row would be left out, and the profile flag is true, so that the
 * row's toggle is drawn as switched on.
 */
import type { Meta, StoryObj } from '@storybook/react-native';
import { withMocks } from '@/catalogue/withMocks';
import { withModalContext } from '@/catalogue/withModalContext';
import { USER_PROFILE_FLAGS_QUERY } from '@/screens/household/shared/useProfileFlag';
import { Common_GetHouseholdPreferencesDocument } from '@common/generated/graphql';
import { mockAnswer } from '@common/mocks/answerDocument';
import { DisplayNavigationSettingsScreenRoute } from '../routes';

const meta = {
  component: DisplayNavigationSettingsScreenRoute,
  parameters: { layout: 'fullscreen' },
  decorators: [
    withMocks([
      mockAnswer(Common_GetHouseholdPreferencesDocument, { householdPreferences: { collaborationToolsEnabled: true } }),
      mockAnswer(USER_PROFILE_FLAGS_QUERY, { userProfile: { displayOwnershipOnTransactionsList: true } }),
    ]),
    withModalContext,
  ],
} satisfies Meta;
export default meta;

export const Default: StoryObj = {};
