/*
 * Checks that the notice picks the account with `mayBeClosedSince` out of several, and what its
 * two buttons do: one opens a modal, the other sends an update at once.
 */
import { screen, userEvent } from '@testing-library/react-native';
import { answer, renderWithApp } from '@test/renderWithApp';
import { registerRoute } from '@/navigation/createNavigationRoute';
import { CloseAccountModalRoute } from '../routes';
import { makeAccount } from './accounts.fixtures';
import { UPDATE_ACCOUNT } from './documents';
import { MayBeClosedNotice } from './MayBeClosedNotice';

registerRoute(CloseAccountModalRoute);

test('asks of an account that may be closed whether it is, and says what goes with it first', async () => {
  // Listed second below, so a notice that simply took the first account would fail.
  const pension = makeAccount({ displayName: 'Acme 401(k)', mayBeClosedSince: '2026-02-14' });
  const { opened, requestsOf } = await renderWithApp(<MayBeClosedNotice accounts={[makeAccount(), pension]} />, {
    answers: [answer(UPDATE_ACCOUNT, { updateAccount: { account: pension } })],
  });
  expect(screen.getByText('Was Acme 401(k) closed?')).toBeOnTheScreen();
  await userEvent.press(screen.getByRole('button', { name: 'It was closed' }));
  expect(opened.at(-1)).toMatchObject({
    routeName: 'CloseAccountModal',
    props: { account: { id: pension.id }, day: '2026-02-14' },
  });
  // Has to come before the second press: the empty list shows that "It was closed" saves nothing
  // by itself.
  expect(requestsOf(UPDATE_ACCOUNT)).toEqual([]);
  await userEvent.press(screen.getByRole('button', { name: 'It’s still open' }));
  expect(requestsOf(UPDATE_ACCOUNT)).toEqual([{ input: { id: pension.id, isStillOpen: true } }]);
});
