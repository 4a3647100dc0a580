/*
 * Shows the sparkles button by itself in the catalogue, with a sample question.
 */
import type { Meta, StoryObj } from '@storybook/react-native';
import { inView } from '@/catalogue/specimens';
import { withMocks } from '@/catalogue/withMocks';
import { AppScreenSource } from '@common/constants/analytics';
import { Common_GetHouseholdPreferencesDocument } from '@common/generated/graphql';
import { mockAnswer } from '@common/mocks/answerDocument';
import { InsightsButton } from './InsightsButton';

/**
 * The mocked preferences have the assistant switched on, because the button draws nothing while AI
 * features are off.
 */
const meta = {
  component: InsightsButton,
  decorators: [
    inView('items-start p-default'),
    withMocks([
      mockAnswer(Common_GetHouseholdPreferencesDocument, { householdPreferences: { aiAssistantEnabled: true } }),
    ]),
  ],
  args: { content: 'How am I doing on spending this month?', source: AppScreenSource.Dashboard },
} satisfies Meta<typeof InsightsButton>;
export default meta;

/**
 * Takes everything from the shared arguments, so there is no animation key and the icon stays at
 * rest.
 */
export const Default: StoryObj<typeof meta> = {};
