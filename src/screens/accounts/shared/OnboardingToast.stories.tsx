/*
 * Puts the toast in the component catalogue with a sample title. The decorator gives it a minimum
 * height, since an absolutely positioned toast takes up no room itself.
 */
import type { Meta, StoryObj } from '@storybook/react-native';
import { inView } from '@/catalogue/specimens';
import { OnboardingToast } from './OnboardingToast';

const meta = {
  component: OnboardingToast,
  decorators: [inView('min-h-[500px] flex-1 bg-background-page')],
  args: { title: 'Connect a bank to see your activity.' },
} satisfies Meta<typeof OnboardingToast>;
export default meta;

export const Default: StoryObj<typeof meta> = {};
