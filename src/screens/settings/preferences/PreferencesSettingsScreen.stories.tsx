/*
 * Shows the preferences screen in the catalogue with no server behind it. The story mounts the
 * route rather than the bare screen, and two mocked answers supply the household's preferences and
 * the assistant's answerer.
 */
import type { Meta, StoryObj } from '@storybook/react-native';
import { withMocks } from '@/catalogue/withMocks';
import { withModalContext } from '@/catalogue/withModalContext';
import { Common_GetAssistantAnswererDocument, Common_GetHouseholdPreferencesDocument } from '@common/generated/graphql';
import { mockAnswer } from '@common/mocks/answerDocument';
import { PreferencesSettingsScreenRoute } from '../routes';

/**
 * On and off are mixed, so both positions of the switch can be seen: new transactions wait for a
 * review, uncategorized ones don't.
 */
const PREFERENCES = {
  newTransactionsNeedReview: true,
  uncategorizedTransactionsNeedReview: false,
  pendingTransactionsCanBeEdited: true,
  investmentTransactionsEnabled: false,
  aggDataSharingEnabled: true,
  aiAssistantEnabled: true,
};

const meta = {
  component: PreferencesSettingsScreenRoute,
  parameters: { layout: 'fullscreen' },
  decorators: [
    withMocks([
      mockAnswer(Common_GetHouseholdPreferencesDocument, { householdPreferences: PREFERENCES }),
      mockAnswer(Common_GetAssistantAnswererDocument, { assistantAnswerer: 'Answers are worked out on your server' }),
    ]),
    withModalContext,
  ],
} satisfies Meta;
export default meta;

export const Default: StoryObj = {};
