/*
 * Shows the members screen in the catalogue through its route, with the shared members answers
 * mocked in place of a server.
 */
import type { Meta, StoryObj } from '@storybook/react-native';
import { withMocks } from '@/catalogue/withMocks';
import { withModalContext } from '@/catalogue/withModalContext';
import { HouseholdMembersScreenRoute } from '../routes';
import { membersAnswers } from './members.fixtures';

const meta = {
  component: HouseholdMembersScreenRoute,
  decorators: [withMocks(membersAnswers()), withModalContext],
} satisfies Meta;
export default meta;

export const Default: StoryObj = {};
