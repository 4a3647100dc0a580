/*
 * Shows OnboardingView full screen in Storybook, with the button enabled, a mock for its press and
 * the disclaimer switched on.
 */
import type { Meta, StoryObj } from '@storybook/react-native';
import { fn } from 'storybook/test';
import { OnboardingView } from './OnboardingView';

const meta = {
  component: OnboardingView,
  parameters: { layout: 'fullscreen' },
  args: { onStartSaving: fn(), isOptingIn: false, showDisclaimer: true },
} satisfies Meta<typeof OnboardingView>;
export default meta;

export const Default: StoryObj<typeof meta> = {};
