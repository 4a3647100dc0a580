/*
 * Shows the card on a padded page background, once with a title and once with its subtitle alone.
 */
import type { Meta, StoryObj } from '@storybook/react-native';
import { inView } from '@/catalogue/specimens';
import { InfoCard } from './InfoCard';

const meta = {
  component: InfoCard,
  decorators: [inView('bg-background-page p-default')],
  args: { title: 'How rules work', subtitle: 'A rule renames and categorizes new transactions as they arrive.' },
} satisfies Meta<typeof InfoCard>;
export default meta;

type Story = StoryObj<typeof meta>;

export const Default: Story = {};

/**
 * The explicit undefined replaces the title from the shared args; leaving it out would keep that
 * title.
 */
export const WithoutTitle: Story = { args: { title: undefined } };
