/*
 * Shows the check animation centred, at a size of 120 so that its stages are easy to see.
 */
import type { Meta, StoryObj } from '@storybook/react-native';
import { inColumn } from '@/catalogue/specimens';
import { CheckAnimation } from './CheckAnimation';

export default { component: CheckAnimation, decorators: [inColumn('items-center')] } satisfies Meta<
  typeof CheckAnimation
>;

export const Default: StoryObj<typeof CheckAnimation> = { args: { size: 120 } };
