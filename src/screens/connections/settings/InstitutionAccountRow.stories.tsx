/*
 * Shows the account row in its live, hidden, deleted and manual states. Each story spreads the
 * shared account and overrides only what its state needs, so a change to the base reaches all of
 * them.
 */
import type { Meta, StoryObj } from '@storybook/react-native';
import { fn } from 'storybook/test';
import { inView } from '@/catalogue/specimens';
import { InstitutionAccountRow } from './InstitutionAccountRow';

const account = {
  id: '1',
  displayName: 'Checking Account',
  deletedAt: null,
  createdAt: '2024-01-15T00:00:00Z',
  subtype: { name: 'checking', display: 'Checking' },
  mask: '1234',
  displayLastUpdatedAt: '2025-05-01T12:00:00Z',
  hideFromList: false,
  credential: { dataProvider: 'PLAID' },
};

const meta = {
  component: InstitutionAccountRow,
  decorators: [inView('p-default')],
  args: { account, onUndelete: fn() },
} satisfies Meta<typeof InstitutionAccountRow>;
export default meta;

type Story = StoryObj<typeof meta>;

export const Default: Story = {};
export const Hidden: Story = { args: { account: { ...account, displayName: 'Savings Account', hideFromList: true } } };
export const Deleted: Story = {
  args: { account: { ...account, displayName: 'Old Credit Card', deletedAt: '2025-04-01T00:00:00Z' } },
};
/**
 * Without a mask the dotted number drops out, and without a credential "Manual" joins the facts,
 * so the second line reads "Checking · Manual".
 */
export const ManualAccount: Story = {
  args: { account: { ...account, displayName: 'Manual Tracking', mask: null, credential: null } },
};
