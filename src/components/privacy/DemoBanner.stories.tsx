/*
 * Shows the demo banner by itself, with no args to set.
 */
import type { Meta, StoryObj } from '@storybook/react-native';

import { DemoBanner } from './DemoBanner';

const meta = { component: DemoBanner } satisfies Meta<typeof DemoBanner>;
export default meta;

export const Default: StoryObj<typeof meta> = {};
