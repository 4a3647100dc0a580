/*
 * Runs the sign-in, sign-up and password thunks against a real store with stubbed network answers.
 * The tests check what a refusal returns and shows, which navigator state goes with a new user,
 * and which token remains after a password change. The last one searches everything recorded for
 * reports and analytics for leaked credentials.
 */
import { Alert } from 'react-native';

import { createTestStore } from '@test/createTestStore';
import { stubFetch } from '@test/stubFetch';

import { analyticsMessages } from '@/lib/analytics/pipeline';
import { captureMessage, errorReports } from '@/lib/errors/errorService';

import { DEFAULT_ERROR_MESSAGE } from '@common/rules/texts';
import { analyticsMiddleware } from '../middlewares/analyticsMiddleware';
import { fetchVerifyUser, verifyEmailAction } from '../register/thunks';
import { changePasswordAction, loginAction, resetPasswordAction } from './thunks';

/**
 * The token and the passwords below start with 'secret-', so that the last test can look for all
 * of them with one search.
 */
const ADA = { id: '1', external_id: 'ada', name: 'Ada', email: 'ada@example.com', token: 'secret-token' };
const CREDENTIALS = { username: ADA.email, password: 'secret-password' };
const CHANGE = { current_password: 'secret-old', new_password: 'secret-new', confirm_password: 'secret-new' };

const alert = jest.spyOn(Alert, 'alert');
// The spy is shared by the whole file, so without this the alerts of one case would count in the
// next.
beforeEach(() => alert.mockClear());

// A code the caller can act on is returned and raises no alert. An unknown code shows the server's
// `detail`, and an answer without one shows the default message.
test.each([
  // answer, result, alerts
  [{ error_code: 'MFA_REQUIRED', detail: 'A code, please.' }, 'MFA_REQUIRED', []],
  [{ error_code: 'UNHEARD_OF', detail: 'Not today.' }, undefined, ['Not today.']],
  [{}, undefined, [DEFAULT_ERROR_MESSAGE]],
])('a log-in refused with %j ends in %s', async (body, result, alerts) => {
  const store = createTestStore();
  stubFetch(() => ({ status: 403, body }));
  expect(await store.dispatch(loginAction(CREDENTIALS))).toBe(result);
  expect(alert.mock.calls.map(([title]) => title)).toEqual(alerts);
  expect(store.getState().user.id).toBeNull();
});

test.each([
  ['a sign-up keeps', fetchVerifyUser(ADA.email, '123456', 'pass-word-1'), true],
  ['a log-in leaves', loginAction(CREDENTIALS), false],
])('%s the signed-out stack from the first moment', async (_, action, isKept) => {
  // Starts from the opposite of the expected value, so the test passes only if the action itself
  // changes the flag.
  const store = createTestStore({ register: { forceShowLoggedOutNavigator: !isKept } });
  const seen = new Set<boolean>();
  // Looks at every state that has a user id and collects the flag's values. A value that is wrong
  // for just one update would therefore show up as a second entry in the set.
  store.subscribe(() => store.getState().user.id && seen.add(store.getState().register.forceShowLoggedOutNavigator));
  stubFetch(() => ({ body: ADA }));
  await store.dispatch<Promise<unknown>>(action);
  expect([...seen]).toEqual([isKept]);
});

test('a change of password replaces the token', async () => {
  const store = createTestStore({ user: ADA });
  stubFetch(() => ({ body: { ...ADA, token: 'newer' } }));
  await store.dispatch(changePasswordAction(CHANGE));
  expect(store.getState().user.token).toBe('newer');
});

test.each([
  // status of signing in with the new password, token
  [200, 'newer'],
  [403, ADA.token],
])('a change of password whose answer is lost is known by its sign-in: %d', async (status, token) => {
  const store = createTestStore({ user: ADA });
  // The change itself gets a 502, which leaves open whether it took effect. Signing in with the
  // new password settles that: a 200 means it did and brings the token 'newer', whereas a 403
  // means the old token stays.
  stubFetch(({ url }) => (url.includes('login') ? { status, body: { ...ADA, token: 'newer' } } : { status: 502 }));
  // The thunk may reject here; the test judges the token that is left, not the outcome of the
  // promise.
  await Promise.allSettled([store.dispatch(changePasswordAction(CHANGE))]);
  expect(store.getState().user.token).toBe(token);
});

test('no password, code or token reaches a report, a breadcrumb or an analytics event', async () => {
  // The middleware is added so that dispatched actions can reach analytics; the other stores in
  // this file do without it.
  const store = createTestStore({}, [analyticsMiddleware]);
  const proofs = { totp: 'secret-1', recovery_code: 'secret-2', email_otp: 'secret-3', captcha_token: 'secret-4' };
  // One round with refusals and one with successes, because each path may record something
  // different.
  for (const answer of [{ status: 400, body: { detail: 'No.' } }, { body: ADA }]) {
    stubFetch(() => answer);
    await Promise.allSettled([
      store.dispatch(loginAction({ ...CREDENTIALS, ...proofs })),
      store.dispatch(verifyEmailAction({ email: ADA.email, code: 'secret-code' })),
      store.dispatch(fetchVerifyUser(ADA.email, 'secret-code', 'secret-password')),
      store.dispatch(resetPasswordAction({ token: 'secret-link', new_password: 'secret-new' })),
      store.dispatch(changePasswordAction(CHANGE)),
    ]);
  }
  // Breadcrumbs become visible with a report, so one is sent after all the actions have settled.
  captureMessage('Carries the breadcrumbs so far');

  const recorded = JSON.stringify([errorReports.getRecent(), analyticsMessages.getRecent()]);
  // Shows that requests really were recorded. Without it, the search below would also pass on an
  // empty record.
  expect(recorded).toContain('/auth/password/reset/');
  expect(recorded).not.toContain('secret-');
});
