import { ApolloLink } from '@apollo/client';
import { renderHook } from '@testing-library/react-native';
import { NEVER } from 'rxjs';
import { announceForeign } from '@/lib/graphQl/changes';
import { useReloadOn } from '@/navigation/useReloadOn';
import { passTime } from '@test/passTime';
import { createTestApp } from '@test/renderWithApp';
import { useChangesOfOthers } from './useChangesOfOthers';

test('what is in view reloads once when the line is back, since nobody tells what was changed meanwhile', async () => {
  jest.useFakeTimers();
  const { client, wrapper } = await createTestApp();
  let connect = () => {};
  client.setLink(
    new ApolloLink((operation) => {
      connect = () => operation.getContext().onConnected?.();
      return NEVER;
    }),
  );
  const reload = jest.fn();
  await renderHook(
    () => {
      useChangesOfOthers();
      useReloadOn(['tags'], reload);
    },
    { wrapper },
  );
  await passTime(10_000);

  connect();
  await passTime(1000);
  expect(reload).not.toHaveBeenCalled();
  connect();
  await passTime(1000);
  expect(reload).toHaveBeenCalledTimes(1);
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
