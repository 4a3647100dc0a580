import type { Meta } from '@storybook/react-native';
import { fn } from 'storybook/test';
import { inColumn } from '@/catalogue/specimens';
import { BUTTON_CONTROLS, galleryOf, sizesOf, type ButtonStory } from './buttons.fixtures';
import { DangerButton } from './DangerButton';

export default {
  component: DangerButton,
  decorators: [inColumn('items-start')],
  args: { children: 'Delete', size: 'small', onPress: fn() },
  argTypes: BUTTON_CONTROLS,
} satisfies Meta<typeof DangerButton>;

export const Default: ButtonStory = {};
export const Sizes = sizesOf(DangerButton);
export const WithIcon: ButtonStory = { args: { leftIcon: 'trash-2', children: 'Delete account' } };
export const Pending: ButtonStory = { args: { pending: true } };
export const Disabled: ButtonStory = { args: { disabled: true } };
export const Gallery = galleryOf(DangerButton, { leftIcon: 'trash-2', children: 'With icon' });
