import type { Meta } from '@storybook/react-native';
import { fn } from 'storybook/test';
import { inColumn } from '@/catalogue/specimens';
import { BUTTON_CONTROLS, galleryOf, sizesOf, type ButtonStory } from './buttons.fixtures';
import { DefaultButton } from './DefaultButton';

export default {
  component: DefaultButton,
  decorators: [inColumn('items-start')],
  args: { children: 'Default', size: 'small', onPress: fn() },
  argTypes: BUTTON_CONTROLS,
} satisfies Meta<typeof DefaultButton>;

export const Default: ButtonStory = {};
export const Sizes = sizesOf(DefaultButton);
export const WithIcon: ButtonStory = { args: { leftIcon: 'plus', children: 'Add account' } };
export const Pending: ButtonStory = { args: { pending: true } };
export const Disabled: ButtonStory = { args: { disabled: true } };
export const Gallery = galleryOf(DefaultButton, { leftIcon: 'plus', children: 'With icon' });
