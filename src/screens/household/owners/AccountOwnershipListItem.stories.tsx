/*
 * Shows an account row in the catalogue in its different forms. The row doesn't keep its own
 * owner, so a small wrapper holds the choice and lets a press take effect. The household's members
 * come from a mocked answer, which gives the owner picker people to offer.
 */
import type { Meta, StoryObj } from '@storybook/react-native';
import { useState } from 'react';
import { fn } from 'storybook/test';
import { inView } from '@/catalogue/specimens';
import { withMocks } from '@/catalogue/withMocks';
import { HOUSEHOLD_MEMBERS_QUERY } from '../shared/useHouseholdUsers';
import { mockAnswer } from '@common/mocks/answerDocument';
import { AccountOwnershipListItem } from './AccountOwnershipListItem';

/**
 * The first user's id is also the owner in the default arguments, so the stories start with Ada
 * chosen.
 */
const MEMBERS = mockAnswer(HOUSEHOLD_MEMBERS_QUERY, {
  me: { id: 'user-1' },
  myHousehold: {
    users: [
      {
        id: 'user-1',
        name: 'Ada',
        displayName: 'Ada',
        householdRole: 'owner',
        profilePictureUrl: null,
        avatarColor: null,
      },
      {
        id: 'user-2',
        name: 'Bea',
        displayName: 'Bea',
        householdRole: 'member',
        profilePictureUrl: null,
        avatarColor: null,
      },
    ],
  },
});

/**
 * The `as const` keeps the type names from widening to string, which the account's type wouldn't
 * accept.
 */
const ACCOUNT = {
  id: 'account-1',
  displayName: 'Everyday Checking',
  displayBalance: 2480.15,
  displayLastUpdatedAt: '2026-01-01T09:00:00Z',
  dataProvider: null,
  icon: 'dollar-sign',
  logoUrl: null,
  institution: null,
  type: { __typename: 'AccountType' as const, name: 'depository', display: 'Cash' },
  subtype: { __typename: 'AccountSubtype' as const, name: 'checking', display: 'Checking' },
};

type Props = React.ComponentProps<typeof AccountOwnershipListItem>;

/**
 * Stands in for the parent that normally holds the values. The owner from the arguments is only
 * the starting value, so changing that argument on a mounted story doesn't move the choice.
 */
function WithState({ currentOwnerId, onChange, ...props }: Props) {
  const [owner, setOwner] = useState(currentOwnerId);
  return (
    <AccountOwnershipListItem
      {...props}
      currentOwnerId={owner}
      onChange={(field, chosen) => {
        // Updates the row first, then passes the choice on, so that the mocked handler still
        // records it.
        setOwner(chosen);
        onChange(field, chosen);
      }}
    />
  );
}

/**
 * Each story merges its own arguments over these, and therefore names only what differs.
 */
const meta: Meta<Props> = {
  component: AccountOwnershipListItem,
  decorators: [inView('bg-background-page py-default'), withMocks([MEMBERS])],
  args: { account: ACCOUNT, currentOwnerId: 'user-1', showDivider: true, onChange: fn() },
  render: (args) => <WithState {...args} />,
};
export default meta;

type Story = StoryObj<Props>;

export const Default: Story = {};

export const Condensed: Story = { args: { isCondensed: true } };

/**
 * The base account has no logo either. This story changes the icon and the name.
 */
export const NoLogo: Story = {
  args: { account: { ...ACCOUNT, icon: 'briefcase', displayName: 'Employer Stock Plan' } },
};

export const WithoutOwnership: Story = { args: { showOwnership: false } };

/**
 * The account is replaced as a whole and not merged by the catalogue, which is why the base
 * account is spread in first.
 */
export const NegativeBalance: Story = {
  args: {
    account: {
      ...ACCOUNT,
      displayName: 'Travel Card',
      displayBalance: -1204.12,
      subtype: { __typename: 'AccountSubtype', name: 'credit_card', display: 'Credit card' },
    },
  },
};
