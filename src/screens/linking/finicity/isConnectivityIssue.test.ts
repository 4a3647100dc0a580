/*
 * Pins down which of Finicity's user events count as trouble with the connection, one row for each
 * case.
 */
import { isConnectivityIssue } from './isConnectivityIssue';

// The first two rows differ in the code alone. A missing success isn't a failure, since just an
// explicit false counts, and a lost bank counts even beside success: true.
test.each([
  ['a wrong login', { action: 'SignInAttempt', success: false, errorCode: 103 }, false],
  ['another failed login', { action: 'SignInAttempt', success: false, errorCode: 185 }, true],
  ['a failed login without a code', { action: 'SignInAttempt', success: false }, true],
  ['a login that says nothing of its success', { action: 'SignInAttempt' }, false],
  ['a failed login on the bank’s own page', { action: 'OAuthSignInAttempt', success: false }, true],
  ['a login there', { action: 'OAuthSignInAttempt', success: true }, false],
  ['a lost bank', { action: 'OAuthConnectionFailure', success: true }, true],
])('%s', (_name, data, expected) => {
  expect(isConnectivityIssue({ data })).toBe(expected);
});
