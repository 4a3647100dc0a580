import { screen, userEvent } from '@testing-library/react-native';
import { answer, renderWithApp } from '@test/renderWithApp';
import { makeAccount } from './accounts.fixtures';
import { UPDATE_ACCOUNT } from './documents';
import { MayBeClosedNotice } from './MayBeClosedNotice';

test.each([
  ['It was closed', { deactivatedAt: '2026-02-14' }],
  ['It’s still open', { isStillOpen: true }],
])('asks of an account that may be closed whether it is: %s', async (pressed, answered) => {
  const pension = makeAccount({ displayName: 'Acme 401(k)', mayBeClosedSince: '2026-02-14' });
  const { requestsOf } = await renderWithApp(<MayBeClosedNotice accounts={[makeAccount(), pension]} />, {
    answers: [answer(UPDATE_ACCOUNT, { updateAccount: { account: pension } })],
  });
  expect(screen.getByText('Was Acme 401(k) closed?')).toBeOnTheScreen();
  await userEvent.press(screen.getByRole('button', { name: pressed }));
  expect(requestsOf(UPDATE_ACCOUNT)).toEqual([{ input: { id: pension.id, ...answered } }]);
});
