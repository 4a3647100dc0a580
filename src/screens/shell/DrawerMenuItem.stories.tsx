/*
 * Catalogue entries for the drawer's row, all built on one set of arguments that each story
 * overrides in part.
 */
import type { Meta, StoryObj } from '@storybook/react-native';
import { fn } from 'storybook/test';
import { inView } from '@/catalogue/specimens';
import { DrawerMenuItem } from './DrawerMenuItem';

/**
 * The shared colour replaces the component's own default, content.primary, so a story that wants
 * the neutral look has to name it.
 */
const meta = {
  component: DrawerMenuItem,
  args: { title: 'AI Assistant', icon: 'sparkles', color: 'content.brand', onPress: fn() },
  decorators: [inView('bg-background-page py-default')],
} satisfies Meta<typeof DrawerMenuItem>;
export default meta;

type Story = StoryObj<typeof meta>;

export const Default: Story = {};
export const Disabled: Story = { args: { color: 'content.secondary' } };
export const NeutralLink: Story = { args: { title: 'Transactions', icon: 'dollar-sign', color: 'content.primary' } };
export const Active: Story = { args: { isActive: true } };
