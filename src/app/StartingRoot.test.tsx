/*
 * Mounts the root twice in one test, because the flag that tells a start from a return belongs to
 * the module and outlives the unmounting.
 */
import { render, waitFor } from '@testing-library/react-native';
import { Linking } from 'react-native';
import { handleDeepLink } from '@/navigation/links/handleDeepLink';
import { initialize } from './initialize';
import { StartingRoot } from './StartingRoot';

jest.mock('./App', () => ({ AppRoot: () => null }));
jest.mock('./initialize', () => ({ initialize: jest.fn() }));
jest.mock('@/navigation/links/handleDeepLink', () => ({ handleDeepLink: jest.fn() }));

test('the app starts once, and a window opened anew by a link follows it', async () => {
  const { unmount } = await render(<StartingRoot />);
  await unmount();
  expect(handleDeepLink).not.toHaveBeenCalled();

  // Stubbed only now, since the first mount starts the app and doesn't follow a launch link.
  jest.spyOn(Linking, 'getInitialURL').mockResolvedValue('app://links/investments');
  await render(<StartingRoot />);
  await waitFor(() => expect(handleDeepLink).toHaveBeenCalledWith('app://links/investments'));
  // Still the call from the first mount.
  expect(initialize).toHaveBeenCalledTimes(1);
});
