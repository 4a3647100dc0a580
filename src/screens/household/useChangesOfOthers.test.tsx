/*
 * Renders useChangesOfOthers beside a useReloadOn for tags, and counts the reloads after one told
 * change. Null topics are expected to reload as well, as nobody can say what they leave out.
 */
import { ApolloLink } from '@apollo/client';
import { renderHook } from '@testing-library/react-native';
import { of } from 'rxjs';
import { useReloadOn } from '@/navigation/useReloadOn';
import { passTime } from '@test/passTime';
import { createTestApp } from '@test/renderWithApp';
import { useChangesOfOthers } from './useChangesOfOthers';

test.each([
  ['what others have changed', ['tags'], 1],
  ['what this screen doesn’t show', ['household'], 0],
  ['something that nobody knows any more', null, 1],
])('a screen in view that was told of %s reloads accordingly', async (_, topics, expected) => {
  jest.useFakeTimers();
  const { client, wrapper } = await createTestApp();
  const onHouseholdChanged = { __typename: 'HouseholdChange' as const, topics, toldAt: 1 };
  // This link answers whatever is asked with the same single message, so the subscription needs no
  // server.
  client.setLink(new ApolloLink(() => of({ data: { onHouseholdChanged } })));
  const reload = jest.fn();
  await renderHook(
    () => {
      useChangesOfOthers();
      useReloadOn(['tags'], reload);
    },
    { wrapper },
  );
  // The subscription opens only after a delay of 500 ms, which these faked ten seconds cover.
  await passTime(10_000);
  expect(reload).toHaveBeenCalledTimes(expected);
});
