/*
 * Checks the rules around household members: which profile fields a role needs, what an advisor's
 * mail link may contain, and who can remove invitations and people. The screens run in the app's
 * test wrapper against prepared answers, and the tests look both at what is shown and at the
 * requests sent. An answer can be swapped during a test, so the same screen first meets a refusal
 * and then a success.
 */
import { screen, userEvent, waitFor } from '@testing-library/react-native';
import { Alert, Text } from 'react-native';
import { EmploymentStatus, TaxFilingStatus, UserHouseholdRole } from '@common/generated/graphql';
import { answer, renderWithApp } from '@test/renderWithApp';
import { hasUnfilledFinancialProfileFields } from '../shared/financialProfile';
import { MEMBER_SETTINGS_QUERY } from '../shared/memberSettings';
import { HOUSEHOLD_MEMBERS_QUERY } from '../shared/useHouseholdUsers';
import { useOwnershipOptions } from '../shared/useOwnershipOptions';
import { USER_PROFILE_FLAGS_QUERY } from '../shared/useProfileFlag';
import { ADVISOR_MAIL_BODY, getAdvisorMailLink } from './advisorMail';
import { DeleteMemberScreen } from './DeleteMemberScreen';
import { DELETE_USER_FROM_HOUSEHOLD, REVOKE_INVITE } from './documents';
import { HouseholdMembersScreen } from './HouseholdMembersScreen';

/**
 * These are the roles, not the people of the same names in the fixtures.
 */
const { OWNER, MEMBER } = UserHouseholdRole;

/**
 * The fields that both roles need. An income of 0 counts as filled, so the check must not treat
 * zero as missing.
 */
const FILLED = {
  birthday: '1990-02-28',
  grossAnnualIncome: 0,
  employmentStatus: EmploymentStatus.RETIRED,
  taxFilingStatus: TaxFilingStatus.SINGLE,
};

// The last field depends on the role: an owner needs the number of dependents, a member the
// relationship to the owner. Having only the other role's field leaves the profile incomplete, and
// so does having no profile. Zero dependents is a filled answer.
test.each([
  [OWNER, { ...FILLED, numberOfDependents: 0 }, false],
  [OWNER, { ...FILLED, relationshipToOwner: 'partner' }, true],
  [MEMBER, { ...FILLED, relationshipToOwner: 'partner' }, false],
  [MEMBER, { ...FILLED, numberOfDependents: 0 }, true],
  [MEMBER, null, true],
] as const)('the profile of an %s with %j is incomplete: %s', (householdRole, financialProfile, isIncomplete) => {
  expect(hasUnfilledFinancialProfileFields({ householdRole, financialProfile })).toBe(isIncomplete);
});

test('a typed address adds neither a recipient nor a text to the mail', () => {
  // Encoding turns the comma into %2C, the question mark into %3F and the ampersand into %26. The
  // typed text therefore stays within the address, and the parser finds only the subject and body
  // that the link adds itself.
  const link = new URL(getAdvisorMailLink('kim@example.com,eve@example.com?body=x&cc=eve@example.com'));
  expect([...link.searchParams.keys()]).toEqual(['subject', 'body']);
  expect(link.searchParams.get('body')).toBe(ADVISOR_MAIL_BODY);
  expect(link.pathname).not.toContain(',');
});

/**
 * The owner comes second, so code that took the first user for the owner would name Zoe and fail
 * the test below.
 */
const USERS = [
  { id: 'zoe', name: 'Zoe Ray', householdRole: MEMBER },
  { id: 'ada', name: 'Ada Marsh', householdRole: OWNER },
];

/**
 * The role follows from the id: 'ada' looks on as the owner, and any other id as a member.
 */
const renderMembers = (meId: string) =>
  renderWithApp(<HouseholdMembersScreen />, {
    answers: [
      answer(USER_PROFILE_FLAGS_QUERY, { userProfile: { dismissedFinancialProfileBannerForMemberIds: null } }),
      answer(HOUSEHOLD_MEMBERS_QUERY, { me: { id: meId }, myHousehold: { users: USERS } }),
      answer(MEMBER_SETTINGS_QUERY, {
        me: { id: meId, householdRole: meId === 'ada' ? OWNER : MEMBER },
        myHousehold: { users: USERS },
        householdInvites: [{ id: 'invite-1', invitedEmail: 'kim@example.com', createdAt: '2026-01-02T10:00:00Z' }],
        householdAccessGrants: [],
      }),
    ],
  });

test('a member who is not the owner is told whom to ask, and sends nothing', async () => {
  const { opened, requestsOf } = await renderMembers('zoe');
  await userEvent.press(await screen.findByRole('button', { name: /Remove the invitation/ }));
  expect(opened).toMatchObject([
    { routeName: 'OwnerRestrictedAction', props: { ownerName: 'Ada Marsh', variant: 'removeInvite' } },
  ]);
  // The refusal has to come before the write, not just beside it.
  expect(requestsOf(REVOKE_INVITE)).toEqual([]);
});

test('a refused revocation is told in its own words', async () => {
  // Presses the second button as soon as an alert opens, which is the destructive one, as Cancel
  // comes first. An alert without buttons, like the one for the failure, is only recorded.
  const alert = jest.spyOn(Alert, 'alert').mockImplementation((_title, _message, buttons) => buttons?.[1]?.onPress?.());
  const { setAnswer } = await renderMembers('ada');
  // The request itself succeeds here and the refusal is in the payload, which must still reach the
  // user as a failure.
  setAnswer(answer(REVOKE_INVITE, { revokeInviteToHousehold: { invite: null, errors: { message: 'Already used.' } } }));
  await userEvent.press(await screen.findByRole('button', { name: /Remove the invitation/ }));
  // The confirmation was the first alert, so only the last call can be the refusal.
  await waitFor(() => expect(alert).toHaveBeenLastCalledWith('Already used.', undefined));
});

/**
 * Joins the labels into one text without separators, so a single lookup checks both which owners
 * are offered and their order.
 */
const OwnerNames = () => <Text>{useOwnershipOptions().options.map(({ label }) => label)}</Text>;

test('a removal needs the name, a refused one is not told as done, and a done one leaves no owner behind', async () => {
  const onCompleted = jest.fn();
  const { requestsOf, setAnswer } = await renderWithApp(
    <>
      <OwnerNames />
      <DeleteMemberScreen memberInfo={{ id: 'zoe', name: " Zoe O'Ray " }} onCompleted={onCompleted} />
    </>,
    {
      answers: [
        answer(HOUSEHOLD_MEMBERS_QUERY, {
          me: { id: 'ada' },
          myHousehold: { users: USERS.map((user) => ({ ...user, displayName: user.id })) },
        }),
        answer(DELETE_USER_FROM_HOUSEHOLD, { deleteUserFromHousehold: { deleted: false, errors: null } }),
      ],
    },
  );
  // Waits until the household is loaded: the shared option first, then Ada and Zoe by their
  // display names.
  await screen.findByText('Sharedadazoe');
  const remove = () => screen.getByRole('button', { name: 'Remove from household' });
  expect(remove()).toBeDisabled();
  // The placeholder is the name without its outer spaces. The typed name differs in case and has a
  // curly apostrophe, and must be accepted all the same.
  await userEvent.type(screen.getByPlaceholderText("Zoe O'Ray"), 'zoe o’ray');
  await userEvent.press(remove());
  // Waiting for the request first gives the two checks below their meaning, since nothing could
  // have been told before it.
  await waitFor(() => expect(requestsOf(DELETE_USER_FROM_HOUSEHOLD)).toEqual([{ input: { userId: 'zoe' } }]));
  expect(screen.queryByText(/was removed/)).toBeNull();
  expect(onCompleted).not.toHaveBeenCalled();

  setAnswer(answer(DELETE_USER_FROM_HOUSEHOLD, { deleteUserFromHousehold: { deleted: true, errors: null } }));
  await userEvent.press(remove());
  await screen.findByText(/Zoe O'Ray was removed/);
  expect(onCompleted).toHaveBeenCalled();
  // Zoe has to leave the list because of the deletion itself, as the prepared answer of the
  // members query still contains her.
  expect(screen.getByText('Sharedada')).toBeOnTheScreen();
});
