/*
 * Shows the base button in the catalogue, using fixtures shared through buttons.fixtures for its
 * controls, size story and gallery. The remaining stories lay their own args over the meta's small
 * button labelled "Button".
 */
import type { Meta } from '@storybook/react-native';
import { fn } from 'storybook/test';
import { inColumn, inView, TOGGLE } from '@/catalogue/specimens';
import { AbstractButton } from './AbstractButton';
import { BUTTON_CONTROLS, galleryOf, sizesOf, type ButtonStory } from './buttons.fixtures';

/**
 * The shared controls are spread first, then wide and textWrap are added for this button.
 */
export default {
  component: AbstractButton,
  decorators: [inColumn('items-start')],
  args: { children: 'Button', size: 'small', onPress: fn() },
  argTypes: { ...BUTTON_CONTROLS, wide: TOGGLE, textWrap: TOGGLE },
} satisfies Meta<typeof AbstractButton>;

export const Default: ButtonStory = {};
/**
 * The helper takes the component itself and returns the whole story.
 */
export const Sizes = sizesOf(AbstractButton);
export const WithLeftIcon: ButtonStory = { args: { leftIcon: 'plus', children: 'Add item' } };
export const WithRightIcon: ButtonStory = { args: { rightIcon: 'chevron-right', children: 'Continue' } };
export const WithBothIcons: ButtonStory = {
  args: { leftIcon: 'calendar', rightIcon: 'chevron-down', children: 'Pick a date' },
};
export const Pending: ButtonStory = { args: { pending: true } };
export const Disabled: ButtonStory = { args: { disabled: true } };
export const Wide: ButtonStory = { args: { wide: true, children: 'Wide button' } };
/**
 * A decorator limits the width from outside, so the long label has to wrap without a style on the
 * button.
 */
export const TextWrap: ButtonStory = {
  decorators: [inView('w-55')],
  args: { textWrap: true, children: 'A really long label that wraps onto multiple lines inside the button' },
};
export const Gallery = galleryOf(AbstractButton, { leftIcon: 'plus', children: 'Add' });
