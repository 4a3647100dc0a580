/*
 * Shows the head of a connection's card with several accounts, with one, when disconnected and
 * without a logo.
 */
import type { Meta, StoryObj } from '@storybook/react-native';
import { inView } from '@/catalogue/specimens';
import { InstitutionInfo } from './InstitutionInfo';
import { makeCredential } from './settings.fixtures';

const credential = makeCredential();

const meta = {
  component: InstitutionInfo,
  decorators: [inView('flex-row p-default')],
  args: { credential, accountCount: 3 },
} satisfies Meta<typeof InstitutionInfo>;
export default meta;

type Story = StoryObj<typeof meta>;

export const Default: Story = {};
export const SingleAccount: Story = { args: { accountCount: 1 } };
/**
 * The count of 2 stays unseen, because the disconnected warning takes the place of the account
 * count.
 */
export const Disconnected: Story = {
  args: {
    credential: makeCredential({ syncDisabledAt: '2025-04-01T00:00:00Z', syncDisabledReason: 'user_disabled' }),
    accountCount: 2,
  },
};
/**
 * The guard keeps a missing institution missing, where a bare spread would make an object holding
 * only a logo.
 */
export const NoLogo: Story = {
  args: {
    credential: { ...credential, institution: credential.institution && { ...credential.institution, logo: null } },
    accountCount: 1,
  },
};
