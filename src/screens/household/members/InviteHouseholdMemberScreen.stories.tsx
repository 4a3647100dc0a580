/*
 * Catalogue stories for inviting a member: the plain form, the form with the partner relationship
 * chosen in advance, and the view for somebody who isn't the owner.
 */
import type { Meta, StoryObj } from '@storybook/react-native';
import { withMocks } from '@/catalogue/withMocks';
import { withModalContext } from '@/catalogue/withModalContext';
import { InviteHouseholdMemberScreenRoute } from '../routes';
import { MEMBER, membersAnswers } from './members.fixtures';

const meta = {
  component: InviteHouseholdMemberScreenRoute,
  decorators: [withMocks(membersAnswers()), withModalContext],
} satisfies Meta;
export default meta;

export const Default: StoryObj = {};
export const InvitingPartner: StoryObj = { args: { isInvitingPartner: true } };
/**
 * The answers are built around MEMBER, to reach the owner restriction instead of the form.
 */
export const NotTheOwner: StoryObj = { decorators: [withMocks(membersAnswers(MEMBER))] };
