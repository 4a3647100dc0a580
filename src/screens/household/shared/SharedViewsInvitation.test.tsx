/*
 * Checks that the invitation shows no fallback while the number of members is unknown, then the
 * fallback for one member and the banner for two.
 */
import { act, screen } from '@testing-library/react-native';
import { Text } from 'react-native';
import {
  Common_GetHouseholdMembersDocument,
  Common_GetHouseholdPreferencesDocument,
  Common_UserProfileFlagsDocument,
} from '@common/generated/graphql';
import { SHARED_VIEWS } from '@common/copy/sharedViews';
import { answer, renderWithApp } from '@test/renderWithApp';
import { SharedViewsInvitation } from './SharedViewsInvitation';

test.each([
  [1, 'Another invitation'],
  [2, SHARED_VIEWS.BANNER.TITLE],
])('with %d members, nothing else invites until it is known who does', async (count, text) => {
  // Takes the promise's resolver out of its constructor, so that the members' answer is held back
  // until the test calls `tell`.
  let tell = () => {};
  const known = new Promise<void>((resolve) => (tell = resolve));
  await renderWithApp(<SharedViewsInvitation otherwise={<Text>Another invitation</Text>} />, {
    answers: [
      answer(Common_GetHouseholdPreferencesDocument, { householdPreferences: { collaborationToolsEnabled: true } }),
      answer(Common_UserProfileFlagsDocument, { userProfile: { finishedOwnershipSetupAt: null } }),
      answer(Common_GetHouseholdMembersDocument, async () => {
        await known;
        return { myHousehold: { users: Array.from({ length: count }, (_, index) => ({ id: String(index) })) } };
      }),
    ],
  });
  // Gives the other two answers time to arrive, leaving just the member count outstanding. Without
  // the wait the check could pass merely because nothing had loaded yet.
  await act(() => new Promise((resolve) => setTimeout(resolve, 300)));
  expect(screen.queryByText('Another invitation')).toBeNull();

  await act(tell);
  expect(await screen.findByText(text)).toBeOnTheScreen();
});
