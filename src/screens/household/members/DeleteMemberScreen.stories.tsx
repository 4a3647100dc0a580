/*
 * Shows the confirmation for removing another member and for leaving the household oneself. It is
 * taken from the routes and drawn inside a modal context, with a mock for completion.
 */
import type { Meta, StoryObj } from '@storybook/react-native';
import { fn } from 'storybook/test';
import { withModalContext } from '@/catalogue/withModalContext';
import { DeleteHouseholdMemberConfirmation } from '../routes';

const memberInfo = { id: 'member-1', name: 'Dev Okafor' };

const meta = {
  component: DeleteHouseholdMemberConfirmation,
  decorators: [withModalContext],
  args: { memberInfo, onCompleted: fn() },
} satisfies Meta;
export default meta;

export const Default: StoryObj = {};
/**
 * The flag switches the texts from removing a member to leaving.
 */
export const RemoveSelf: StoryObj = { args: { memberInfo: { ...memberInfo, isTryingToRemoveSelf: true } } };
