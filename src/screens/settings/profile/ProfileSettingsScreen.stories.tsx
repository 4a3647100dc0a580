/*
 * Shows the profile form in the catalogue from mocked answers, mounted through its route. The same
 * member answers both the query for the signed-in user and the one for the household's members.
 */
import type { Meta, StoryObj } from '@storybook/react-native';
import { withMocks } from '@/catalogue/withMocks';
import { withModalContext } from '@/catalogue/withModalContext';
import { HOUSEHOLD_MEMBERS_QUERY } from '@/screens/household/shared/useHouseholdUsers';
import { Common_GetMeDocument } from '@common/generated/graphql';
import { mockAnswer } from '@common/mocks/answerDocument';
import { ProfileSettingsScreenRoute } from '../routes';

/**
 * Has neither a picture nor a colour, so the avatar's sheet offers the change of colour and no
 * removal.
 */
const ADA = {
  id: 'ada',
  name: 'Ada Marsh',
  displayName: 'Ada',
  birthday: '1985-05-04',
  timezone: 'America/Denver',
  avatarColor: null,
  profilePicture: null,
  profilePictureUrl: null,
};

const meta = {
  component: ProfileSettingsScreenRoute,
  parameters: { layout: 'fullscreen' },
  decorators: [
    withMocks([
      mockAnswer(Common_GetMeDocument, { me: ADA }),
      mockAnswer(HOUSEHOLD_MEMBERS_QUERY, { myHousehold: { users: [ADA] } }),
    ]),
    withModalContext,
  ],
} satisfies Meta;
export default meta;

export const Default: StoryObj = {};
