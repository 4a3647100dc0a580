/*
 * Puts the required update card in the Storybook catalogue, filling the screen.
 */
import type { Meta, StoryObj } from '@storybook/react-native';
import { inView } from '@/catalogue/specimens';
import { RequiredMigrationContent } from './RequiredMigrationContent';

const meta = {
  component: RequiredMigrationContent,
  decorators: [inView('flex-1 bg-background-secondary')],
  parameters: { layout: 'fullscreen' },
} satisfies Meta<typeof RequiredMigrationContent>;
export default meta;

/**
 * Needs no args, since the component takes no props.
 */
export const Default: StoryObj<typeof meta> = {};
