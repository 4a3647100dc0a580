/*
 * Shows the strip with three plain texts, which serve as their own keys, and a mock function that
 * records the presses.
 */
import type { Meta, StoryObj } from '@storybook/react-native';
import { fn } from 'storybook/test';
import { SuggestionsInputAccessoryView } from './SuggestionsInputAccessoryView';

export default { component: SuggestionsInputAccessoryView } satisfies Meta<typeof SuggestionsInputAccessoryView>;

export const Default: StoryObj<typeof SuggestionsInputAccessoryView> = {
  args: { suggestions: ['Little Wren Coffee', 'Linden Market', 'Lighthouse Books'], onPressSuggestion: fn() },
};
