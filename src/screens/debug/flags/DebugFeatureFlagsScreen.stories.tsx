/*
 * Shows the feature flag list in Storybook through its route, at full screen and inside the modal
 * context decorator.
 */
import type { Meta, StoryObj } from '@storybook/react-native';
import { withModalContext } from '@/catalogue/withModalContext';
import { DebugFeatureFlagsScreenRoute } from '../routes';

const meta = {
  component: DebugFeatureFlagsScreenRoute,
  parameters: { layout: 'fullscreen' },
  decorators: [withModalContext],
} satisfies Meta;
export default meta;

export const Default: StoryObj = {};
