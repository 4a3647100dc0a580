/*
 * Shows the one-line account row in three states: as the fixture builds it, with a credential that
 * asks for an update, and greyed with syncing off and the account left out of net worth.
 */
import type { Meta, StoryObj } from '@storybook/react-native';
import { fn } from 'storybook/test';
import { makeAccount } from './accounts.fixtures';
import { AccountComponent } from './AccountComponent';

const meta = {
  component: AccountComponent,
  args: { account: makeAccount(), onPress: fn() },
} satisfies Meta<typeof AccountComponent>;
export default meta;

type Story = StoryObj<typeof meta>;

export const Default: Story = {};
export const UpdateRequired: Story = {
  args: { account: makeAccount({ credential: { id: '1', dataProvider: 'PLAID', updateRequired: true } }) },
};
export const InactiveAndHidden: Story = {
  args: { hiddenStyle: true, account: makeAccount({ syncDisabled: true, includeInNetWorth: false }) },
};
