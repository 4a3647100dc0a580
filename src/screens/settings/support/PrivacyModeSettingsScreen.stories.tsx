/*
 * Shows the demo mode screen in the catalogue, once as the store starts out and once with the mode
 * on.
 */
import type { Meta, StoryObj } from '@storybook/react-native';
import { seedStore } from '@/catalogue/seedStore';
import { withModalContext } from '@/catalogue/withModalContext';
import { getIsPrivacyMode } from '@/state/persistentUi/selectors';
import { setPrivacyMode } from '@/state/persistentUi/slice';
import { PrivacyModeSettingsScreenRoute } from '../routes';

const meta = {
  component: PrivacyModeSettingsScreenRoute,
  parameters: { layout: 'fullscreen' },
  decorators: [withModalContext],
} satisfies Meta;
export default meta;

export const Default: StoryObj = {};

/**
 * Sets the flag before the story renders, so the screen picks its texts for leaving the mode.
 */
export const TurnedOn: StoryObj = { beforeEach: seedStore(getIsPrivacyMode, setPrivacyMode, true) };
