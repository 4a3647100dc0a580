import type { Meta, StoryObj } from '@storybook/react-native';
import { withModalContext } from '@/catalogue/withModalContext';
import { ChangeEmailFormScreenRoute } from '../routes';

const meta = {
  component: ChangeEmailFormScreenRoute,
  parameters: { layout: 'fullscreen' },
  decorators: [withModalContext],
} satisfies Meta;
export default meta;

export const WithConnectedAccount: StoryObj = { args: { externalAuthProviderNames: ['google'] } };
