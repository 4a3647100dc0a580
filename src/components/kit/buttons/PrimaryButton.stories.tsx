import type { Meta } from '@storybook/react-native';
import { fn } from 'storybook/test';
import { inColumn } from '@/catalogue/specimens';
import { BUTTON_CONTROLS, galleryOf, sizesOf, type ButtonStory } from './buttons.fixtures';
import { PrimaryButton } from './PrimaryButton';

export default {
  component: PrimaryButton,
  decorators: [inColumn('items-start')],
  args: { children: 'Continue', size: 'small', onPress: fn() },
  argTypes: BUTTON_CONTROLS,
} satisfies Meta<typeof PrimaryButton>;

export const Default: ButtonStory = {};
export const Sizes = sizesOf(PrimaryButton);
export const WithIcon: ButtonStory = { args: { rightIcon: 'arrow-right', children: 'Continue' } };
export const Pending: ButtonStory = { args: { pending: true } };
export const Disabled: ButtonStory = { args: { disabled: true } };
export const Gallery = galleryOf(PrimaryButton, { rightIcon: 'arrow-right', children: 'With icon' });
