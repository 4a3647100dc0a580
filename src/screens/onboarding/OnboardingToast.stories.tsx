/*
 * Shows the onboarding toast in the component catalogue, on a page-coloured ground at least 500
 * pixels high, so that it has room around it.
 */
import type { Meta, StoryObj } from '@storybook/react-native';
import { View } from 'react-native';
import { OnboardingToast } from './OnboardingToast';

const meta = {
  component: OnboardingToast,
  decorators: [
    (Story) => (
      <View className="min-h-[500px] flex-1 bg-background-page">
        <Story />
      </View>
    ),
  ],
  args: { title: 'Connect a bank to see your activity.' },
} satisfies Meta<typeof OnboardingToast>;
export default meta;

export const Default: StoryObj<typeof meta> = {};
