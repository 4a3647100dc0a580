/*
 * Catalogues the ownership avatar with a photo, a chosen colour, shared, loading and without its
 * label. The stories run against one mocked household of two members, and most override a few of
 * the default args. The two galleries draw several avatars at once through a render function.
 */
import type { Meta, StoryObj } from '@storybook/react-native';
import { Asset } from 'expo-asset';
import { inColumn, SAMPLE_PORTRAIT, selectOf } from '@/catalogue/specimens';
import { withMocks } from '@/catalogue/withMocks';
import { mockAnswer } from '@common/mocks/answerDocument';
import { AVATAR_COLORS } from './avatarColors';
import { OwnershipAvatar } from './OwnershipAvatar';
import { HOUSEHOLD_MEMBERS_QUERY } from './useHouseholdUsers';

/**
 * The portrait is a bundled module but the avatar takes a URL, so the asset is resolved to its URI
 * first.
 */
const PHOTO = Asset.fromModule(SAMPLE_PORTRAIT).uri;

/**
 * One member has a stored colour and the other has none, so stories can cover both by id.
 */
const MEMBERS = mockAnswer(HOUSEHOLD_MEMBERS_QUERY, {
  myHousehold: {
    users: [
      { id: 'user-1', name: 'Ada Marsh', householdRole: 'owner', avatarColor: null },
      { id: 'user-color', name: 'Dev Okafor', householdRole: 'member', avatarColor: '#4F6EF7' },
    ],
  },
});

const meta: Meta<typeof OwnershipAvatar> = {
  component: OwnershipAvatar,
  decorators: [inColumn('items-start gap-sm'), withMocks([MEMBERS])],
  args: { userId: 'user-1', userName: 'Ada Marsh', avatarSize: 24, textSize: 'base', showLabel: true },
  argTypes: {
    avatarSize: { control: { type: 'range', min: 16, max: 64, step: 2 } },
    textSize: selectOf(['xsmall', 'small', 'base', 'large', 'xlarge']),
  },
};
export default meta;

type Story = StoryObj<typeof OwnershipAvatar>;

export const Default: Story = {};

export const WithPhoto: Story = { args: { userName: 'Bea Lindqvist', userProfilePictureUrl: PHOTO } };

/**
 * The nulls are needed to override the default args; left out, both props would still describe Ada
 * Marsh.
 */
export const Shared: Story = { args: { userId: null, userName: null } };

export const Loading: Story = { args: { isLoading: true } };

export const AvatarOnly: Story = { args: { showLabel: false } };

/**
 * The same id as `userId` in the default args, so this owner is the default one.
 */
export const IsDefault: Story = { args: { defaultOwnerId: 'user-1' } };

export const WithSelectedColor: Story = { args: { userName: 'Cleo Park', userAvatarColor: '#E5484D' } };

/**
 * Passes no colour itself: the one for `user-color` is in the mocked household.
 */
export const ResolvedFromHousehold: Story = { args: { userId: 'user-color', userName: 'Dev Okafor' } };

export const ColorGallery: Story = {
  // Takes the two sizes from the args, so the controls resize the whole palette at once.
  render: ({ avatarSize, textSize }) => (
    <>
      {AVATAR_COLORS.map((color, index) => (
        <OwnershipAvatar
          key={color}
          userId={`palette-${index}`}
          userName={`Member ${index + 1}`}
          userAvatarColor={color}
          avatarSize={avatarSize}
          textSize={textSize}
        />
      ))}
    </>
  ),
};

/**
 * Its render function reads no args, so the controls have no effect on it.
 */
export const Gallery: Story = {
  render: () => (
    <>
      <OwnershipAvatar userId="user-1" userName="Ada Marsh" />
      <OwnershipAvatar userId="user-2" userName="Bea Lindqvist" userProfilePictureUrl={PHOTO} />
      <OwnershipAvatar userId="user-color" userName="Dev Okafor" />
      <OwnershipAvatar userId="user-1" userName="Cleo Park" userAvatarColor="#E5484D" />
      <OwnershipAvatar userId={null} userName={null} />
      <OwnershipAvatar isLoading userId="user-1" userName="Ada" />
    </>
  ),
};
