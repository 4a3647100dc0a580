/*
 * Shows the owner picker for households of one to five members. A mocked members query supplies
 * the household, cut to the size chosen in the controls, and the picker reads it through its own
 * hooks. The size therefore decides whether avatars or the list button appear.
 */
import type { Meta, StoryObj } from '@storybook/react-native';
import { useState } from 'react';
import { fn } from 'storybook/test';
import { inColumn } from '@/catalogue/specimens';
import { StorybookMockedProvider } from '@/catalogue/StorybookMockedProvider';
import { mockAnswer } from '@common/mocks/answerDocument';
import { OwnershipRadioGroup, type OwnershipRadioGroupProps } from './OwnershipRadioGroup';
import { HOUSEHOLD_MEMBERS_QUERY } from './shared/useHouseholdUsers';

type Args = OwnershipRadioGroupProps & { numHouseholdMembers: number };

/**
 * Ada comes first and is the owner. She is also the signed-in user of the mocked answer and the
 * default selection, so she has to stay at the front.
 */
const MEMBERS = ['Ada', 'Bea', 'Cleo', 'Dev', 'Emil'].map((name, index) => ({
  id: `user-${index + 1}`,
  name,
  displayName: name,
  householdRole: index === 0 ? ('owner' as const) : ('member' as const),
  profilePictureUrl: null,
  avatarColor: null,
}));

/**
 * Cuts from the end of the list: a size of 2 gives Ada and Bea. The provider is keyed by the size,
 * so a new size mounts it afresh with the new answer.
 */
const getMocks = ({ numHouseholdMembers }: Args) => [
  mockAnswer(HOUSEHOLD_MEMBERS_QUERY, {
    me: { id: 'user-1' },
    myHousehold: { users: MEMBERS.slice(0, numHouseholdMembers) },
  }),
];

/**
 * The picker holds no selection itself, so this keeps one and feeds it back. `onChange` comes
 * after the spread, which lets it replace the mock from the args.
 */
function InteractiveDemo(props: Args) {
  const [owner, setOwner] = useState(props.ownedByUser);
  return <OwnershipRadioGroup {...props} ownedByUser={owner} onChange={setOwner} />;
}

const meta: Meta<Args> = {
  component: OwnershipRadioGroup,
  decorators: [
    inColumn('items-start bg-background-primary'),
    (Story, { args }) => (
      <StorybookMockedProvider key={args.numHouseholdMembers} mocks={getMocks(args)}>
        <Story />
      </StorybookMockedProvider>
    ),
  ],
  args: { ownedByUser: 'user-1', numHouseholdMembers: 2, onChange: fn() },
  argTypes: { numHouseholdMembers: { control: { type: 'range', min: 1, max: 5, step: 1 } } },
};
export default meta;

type Story = StoryObj<Args>;

export const Default: Story = {};

export const SoloHousehold: Story = { args: { numHouseholdMembers: 1 } };

/**
 * Four members and Shared make five options, more than fit as avatars, so the list button is
 * drawn.
 */
export const CollapsedSelector: Story = { args: { numHouseholdMembers: 4 } };

export const Interactive: Story = { render: (args) => <InteractiveDemo {...args} /> };
