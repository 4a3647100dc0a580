/*
 * Tests the household's shared hooks, the owner picker and the small rules for labels, ownership
 * sets and avatar colours. The app around the code under test is real enough to send queries, and
 * `answer` decides what each one gets, including an error or no reply at all. `householdOf` builds
 * the members answer: the first name is the owner, names double as ids, and Zoe is the one
 * looking.
 */
import { act, renderHook, screen, userEvent, waitFor } from '@testing-library/react-native';
import type { ListSelectScreenProps } from '@/components/forms/listSelect/ListSelectScreen';
import {
  Common_GetHouseholdPreferencesDocument,
  Common_UpdateHouseholdPreferencesDocument,
} from '@common/generated/graphql';
import {
  convertOwnershipSetInputToArray,
  formatOwnershipLabel,
  OWNERSHIP_SHARED_VALUE,
} from '@common/lib/ownershipSet';
import { answer, createTestApp, never, renderWithApp } from '@test/renderWithApp';
import { AVATAR_COLORS, getDefaultAvatarColorIndex } from './shared/avatarColors';
import { OwnershipRadioGroup } from './OwnershipRadioGroup';
import { useHouseholdPreferences } from './shared/useHouseholdPreferences';
import { HOUSEHOLD_MEMBERS_QUERY, useHouseholdMemberAvatarColor, useHouseholdUsers } from './shared/useHouseholdUsers';

/** A household whose first member owns it, seen by Zoe. */
const householdOf = (...names: string[]) =>
  answer(HOUSEHOLD_MEMBERS_QUERY, {
    me: { id: 'Zoe' },
    myHousehold: {
      users: names.map((name, index) => ({
        id: name,
        displayName: name,
        householdRole: index === 0 ? ('owner' as const) : ('member' as const),
      })),
    },
  });

// The first two cases differ just in whether Zoe comes first, since that makes her the owner. The
// third makes sure that a failed query gives nobody the owner's rights.
test.each([
  ['the owner', householdOf('Zoe', 'Ada'), true],
  ['a member', householdOf('Ada', 'Zoe'), false],
  ['anyone after a failed query', answer(HOUSEHOLD_MEMBERS_QUERY, new Error('Down')), false],
])('isCurrentUserOwner for %s', async (_who, members, isOwner) => {
  const { wrapper } = await createTestApp({ answers: [members] });
  const { result } = await renderHook(() => useHouseholdUsers()[0], { wrapper });
  // Loading has to be over before the check, or the two cases that expect false could pass before
  // an answer had arrived.
  await waitFor(() => expect(result.current.isLoadingInitialData).toBe(false));
  expect(result.current.isCurrentUserOwner).toBe(isOwner);
});

// The update gets `never` as its answer, which holds the first write open for the whole test. What
// shows in the meantime can't have come from the server.
test('a changed preference shows before the answer, and the next change waits for it', async () => {
  const { wrapper, requestsOf } = await createTestApp({
    answers: [
      answer(Common_GetHouseholdPreferencesDocument, { householdPreferences: { aiAssistantEnabled: true } }),
      answer(Common_UpdateHouseholdPreferencesDocument, never),
    ],
  });
  const { result } = await renderHook(() => useHouseholdPreferences(), { wrapper });
  await waitFor(() => expect(result.current.householdPreferences?.aiAssistantEnabled).toBe(true));

  // `void` drops the returned value. If `act` were handed a promise that hangs on the unanswered
  // write, it would wait for it without end.
  await act(() => void result.current.updateHouseholdPreferences({ aiAssistantEnabled: false }));
  await waitFor(() => expect(result.current.householdPreferences?.aiAssistantEnabled).toBe(false));
  await act(() => void result.current.updateHouseholdPreferences({ aiAssistantEnabled: true }));
  await waitFor(() => expect(result.current.householdPreferences?.aiAssistantEnabled).toBe(true));
  // Two changes were made, and both showed, but one request went out: the second is held back
  // while the first is open.
  expect(requestsOf(Common_UpdateHouseholdPreferencesDocument)).toEqual([{ input: { aiAssistantEnabled: false } }]);
});

describe('the owner picker', () => {
  test('offers a small household as avatars: me, the others, then Shared', async () => {
    const onChange = jest.fn();
    await renderWithApp(<OwnershipRadioGroup ownedByUser="Ada" onChange={onChange} />, {
      answers: [householdOf('Ada', 'Zoe')],
    });
    // `findByRole` waits for the members query. After that the row is complete, and the following
    // lookups needn't wait.
    expect(await screen.findByRole('radio', { name: 'Ada' })).toBeChecked();
    expect(screen.getAllByRole('radio')[0]).toHaveAccessibleName('Zoe');

    // Three options still fit as avatars: Zoe at 0, Ada at 1 and Shared at 2.
    await userEvent.press(screen.getAllByRole('radio')[2]!);
    expect(onChange).toHaveBeenCalledWith(OWNERSHIP_SHARED_VALUE);
  });

  // Three members and Shared make four options, one over the limit for avatars. No owner is
  // passed, so the button reads Shared, and the list opens with Shared selected.
  test('opens the owner list for a larger one', async () => {
    const onChange = jest.fn();
    const { opened } = await renderWithApp(<OwnershipRadioGroup onChange={onChange} />, {
      answers: [householdOf('Max', 'Ada', 'Zoe')],
    });
    await userEvent.press(await screen.findByRole('button', { name: 'Owner: Shared' }));
    const list = opened[0]?.props as ListSelectScreenProps;
    // Shared leads here, unlike in the avatar row. Zoe follows as the current user, and then Ada
    // before Max, although the answer names Max first.
    expect(list).toMatchObject({
      options: [{ title: 'Shared' }, { title: 'Zoe' }, { title: 'Ada' }, { title: 'Max' }],
      selected: [{ value: OWNERSHIP_SHARED_VALUE }],
    });

    // Calls the opened screen's callback by hand, as a choice in the list would, and expects the
    // bare id to reach the picker's caller.
    list.onChangeSelected?.([{ value: 'Ada', title: 'Ada' }]);
    expect(onChange).toHaveBeenCalledWith('Ada');
  });
});

// Null and undefined differ as the default: null means that Shared is the default and gets the
// mark, while undefined marks nothing. As the value itself, null reads as Shared.
test.each([
  // value, default owner, label
  ['1', undefined, 'Ada'],
  ['1', null, 'Ada'],
  ['1', '1', 'Ada (default)'],
  [null, undefined, 'Shared'],
  [OWNERSHIP_SHARED_VALUE, null, 'Shared (default)'],
])('owner %s with the default %s reads "%s"', (value, defaultOwnerId, label) => {
  expect(formatOwnershipLabel(value, 'Ada', defaultOwnerId)).toBe(label);
});

// The shared value goes in front and the ids keep their order, "2" before "1". A set with nothing
// in it becomes undefined, not an empty list.
test.each([
  [{ includeJointlyOwned: true, userIds: ['2', '1'] }, [OWNERSHIP_SHARED_VALUE, '2', '1']],
  [{ includeJointlyOwned: false, userIds: [] }, undefined],
])('the ownership set %j is the list %j', (input, values) => {
  expect(convertOwnershipSetInputToArray(input)).toEqual(values);
});

// A blank id and a palette without colours both give 0, so the result is a plain number even where
// there is nothing to divide by.
test.each([
  ['abc', 11, 7],
  ['  ', 11, 0],
  ['abc', 0, 0],
])('the id "%s" among %d colours gets number %d', (id, count, index) => {
  expect(getDefaultAvatarColorIndex(id, count)).toBe(index);
});

test('a member whose default colour is taken gets the next free one', async () => {
  // "b" and "m" both have the last colour as their default.
  const users = [
    { id: 'b', avatarColor: null },
    { id: 'm', avatarColor: null },
    { id: 'z', avatarColor: AVATAR_COLORS[0] },
  ];
  const { wrapper } = await createTestApp({ answers: [answer(HOUSEHOLD_MEMBERS_QUERY, { myHousehold: { users } })] });
  const { result } = await renderHook(() => [useHouseholdMemberAvatarColor('b'), useHouseholdMemberAvatarColor('m')], {
    wrapper,
  });
  // "b" keeps its default, for which the hook gives undefined. "m" finds the last colour taken by
  // "b", wraps round to number 0, which "z" has chosen, and ends at number 1.
  await waitFor(() => expect(result.current).toEqual([undefined, AVATAR_COLORS[1]]));
});
