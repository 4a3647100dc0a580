/*
 * Catalogue stories that open the member editor through its route on mocked answers: an owner
 * editing another member, an owner editing their own entry, and a plain member looking at the
 * owner.
 */
import type { Meta, StoryObj } from '@storybook/react-native';
import { fn } from 'storybook/test';
import { withMocks } from '@/catalogue/withMocks';
import { withModalContext } from '@/catalogue/withModalContext';
import { EditMemberScreenRoute } from '../routes';
import { MEMBER, membersAnswers, OWNER } from './members.fixtures';

const meta = {
  component: EditMemberScreenRoute,
  decorators: [withMocks(membersAnswers()), withModalContext],
  args: { member: MEMBER, currentUserId: OWNER.id, currentUserIsOwner: true, onClose: fn(), onDeleteMember: fn() },
} satisfies Meta;
export default meta;

export const Default: StoryObj = {};
export const EditingOwner: StoryObj = { args: { member: OWNER, onDeleteMember: undefined } };
/**
 * A viewer who isn't the owner, looking at somebody else's entry, is the combination that turns
 * the fields off.
 */
export const ReadOnly: StoryObj = {
  args: { member: OWNER, currentUserId: MEMBER.id, currentUserIsOwner: false, onDeleteMember: undefined },
};
