/*
 * Shows the AI settings screen in the catalogue through its route, once with the assistant on and
 * once with it off.
 */
import type { Meta, StoryObj } from '@storybook/react-native';
import { withMocks } from '@/catalogue/withMocks';
import { withModalContext } from '@/catalogue/withModalContext';
import { Common_GetAssistantAnswererDocument, Common_GetHouseholdPreferencesDocument } from '@common/generated/graphql';
import { mockAnswer } from '@common/mocks/answerDocument';
import { PreferencesAISettingsScreenRoute } from './routes';

/**
 * Both queries need an answer, since the screen keeps its loading area until the preferences are
 * there and the first load of the answerer is over.
 */
const mocks = (aiAssistantEnabled: boolean) =>
  withMocks([
    mockAnswer(Common_GetHouseholdPreferencesDocument, { householdPreferences: { aiAssistantEnabled } }),
    mockAnswer(Common_GetAssistantAnswererDocument, { assistantAnswerer: 'Answers are worked out on your server' }),
  ]);

const meta = {
  component: PreferencesAISettingsScreenRoute,
  parameters: { layout: 'fullscreen' },
  decorators: [withModalContext],
} satisfies Meta;
export default meta;

export const Default: StoryObj = { decorators: [mocks(true)] };
export const AssistantDisabled: StoryObj = { decorators: [mocks(false)] };
