import { ApolloLink } from '@apollo/client';
import { renderHook } from '@testing-library/react-native';
import { of } from 'rxjs';
import { announceForeign } from '@/lib/graphQl/changes';
import { useReloadOn } from '@/navigation/useReloadOn';
import { passTime } from '@test/passTime';
import { createTestApp } from '@test/renderWithApp';
import { useChangesOfOthers } from './useChangesOfOthers';

test.each([
  ['what others have changed', ['createTransactionTag'], 1],
  ['what this screen doesn’t show', ['updateDashboardConfig'], 0],
  ['something that nobody knows any more', null, 1],
])('a screen in view that was told of %s reloads accordingly', async (_, mutations, expected) => {
  jest.useFakeTimers();
  const { client, wrapper } = await createTestApp();
  const onHouseholdChanged = { __typename: 'HouseholdChange' as const, mutations, toldAt: 1 };
  client.setLink(new ApolloLink(() => of({ data: { onHouseholdChanged } })));
  const reload = jest.fn();
  await renderHook(
    () => {
      useChangesOfOthers();
      useReloadOn(['tags'], reload);
    },
    { wrapper },
  );
  await passTime(10_000);
  expect(reload).toHaveBeenCalledTimes(expected);
});

test('what only its sender sees at once reaches the other devices too', async () => {
  jest.useFakeTimers();
  const { wrapper } = await createTestApp();
  const reload = jest.fn();
  await renderHook(() => useReloadOn('anything', reload), { wrapper });
  announceForeign(['updateDashboardConfig']);
  await passTime(1000);
  expect(reload).toHaveBeenCalledTimes(1);
  announceForeign(['recordSmartPromptClick']);
  await passTime(1000);
  expect(reload).toHaveBeenCalledTimes(1);
});
