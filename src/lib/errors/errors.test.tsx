/*
 * Follows failures from the error helpers to what a person reads and what is reported. A spy on
 * `Alert.alert` catches the words, and the outbox's recent reports show what was recorded and at
 * which level. The tables set refusals, which are told in the server's words, against lost
 * answers, whose outcome is unknown, and errors the client has already told of. The spy and the
 * outbox are shared by the tests, so both are emptied before each one.
 */
import { CombinedGraphQLErrors, ServerError } from '@apollo/client/errors';
import { render, screen } from '@testing-library/react-native';
import { Alert, Text } from 'react-native';

import { onUncaughtError } from '@/platform/uncaughtErrors';
import { createTestStore } from '@test/createTestStore';
import { stubFetch } from '@test/stubFetch';

import {
  alertFailedRead,
  alertFailedWrite,
  alertUnlessRefused,
  errorAlert,
  handleAPIError,
  showErrorAlert,
} from './alerts';
import { ErrorBoundary } from './ErrorBoundary';
import { errorHandlers } from './errorHandlers';
import { APIError, GraphQlMutationError, NetworkError } from './errors';
import { captureException, configureErrorService, errorReports } from './errorService';
import { redactSensitiveRequestData } from './redact';
import { sendUserFeedback } from './sendUserFeedback';
import { noteSubject } from './subjects';

// The automatic mock keeps the callback that is registered, so the last test can raise errors by
// calling it.
jest.mock('@/platform/uncaughtErrors');

const alert = jest.spyOn(Alert, 'alert').mockImplementation();

beforeEach(() => {
  alert.mockClear();
  errorReports.clear();
});

// JSON text comes back as text and an object as an object, with secrets masked at any depth shown
// here and null left alone. Text that isn't JSON, or a bare list, has no field names to go by and
// is masked whole.
test.each([
  ['{"username":"a","password":"b"}', '{"username":"a","password":"[REDACTED]"}'],
  ['{"user":{"list":[{"id_token":"b"}]}}', '{"user":{"list":[{"id_token":"[REDACTED]"}]}}'],
  [
    { code: '1', idToken: 'b', form: { confirm_password: 'c', email: null } },
    { code: '[REDACTED]', idToken: '[REDACTED]', form: { confirm_password: '[REDACTED]', email: null } },
  ],
  ['["password"]', '[REDACTED]'],
  ['password=b', '[REDACTED]'],
  [undefined, undefined],
])('the body %j is recorded as %j', (body, masked) => {
  expect(redactSensitiveRequestData(body)).toEqual(masked);
});

// `errorAlert` prefers a code to a message, so the error with both shows `E1` and not `Broken`.
// The number 42 has no message, which leads `showErrorAlert` to its general advice.
test.each([
  [showErrorAlert, new Error('Broken'), 'Broken'],
  [showErrorAlert, 42, 'Please try again or report this issue.'],
  [errorAlert, 'As it is', 'As it is'],
  [errorAlert, { code: 'E1', message: 'Broken' }, 'Please try again or report the issue. (code: E1)'],
  [errorAlert, new Error('Broken'), 'Please try again or report the issue. (Broken)'],
  [errorAlert, undefined, 'Please try again or report the issue.'],
])('%p of %p says %j', (show, error, message) => {
  show(error);
  expect(alert).toHaveBeenCalledWith('Sorry, something went wrong', message);
});

const LOST = new NetworkError();
const UNKNOWN = "We couldn't tell whether this was saved.";
const REFUSED = new GraphQlMutationError({ message: 'It is in use.' });
/**
 * The extensions decide how the message is treated: with `isRefusal` it is shown to the person,
 * without it general words take its place.
 */
const failed = (message: string, extensions = {}) => new CombinedGraphQLErrors({ errors: [{ message, extensions }] });
/** Of a mutation whose answer has no room for a refusal. */
const REFUSED_WHOLE = failed('It is in use.', { isRefusal: true });
const WORDS = { title: 'Not deleted', text: 'Please try again.' };

// The server's reason beats the screen's `text`, but stands below its `title`. `REFUSED` with
// `WORDS` gives "Not deleted" above "It is in use."; with only a `text`, the reason moves up to be
// the heading and the description is undefined. For an unknown outcome the screen's words are
// dropped altogether.
test.each([
  // failure, words of the screen's own, what a person reads
  [LOST, undefined, [UNKNOWN]],
  [new APIError({ status: 500, data: { detail: 'Sorry, something went wrong.' } }), WORDS, [UNKNOWN]],
  [REFUSED, undefined, ['It is in use.']],
  [REFUSED_WHOLE, undefined, ['It is in use.']],
  [failed('Variable "$id" is missing.'), undefined, ['Sorry, something went wrong. Please try again.']],
  [new GraphQlMutationError({ fieldErrors: [{ messages: ['Too long'] }] }), undefined, ['Too long']],
  [new APIError({ status: 400, data: { detail: 'It is in use.', error_code: 'USED' } }), undefined, ['It is in use.']],
  [new APIError({ status: 400, data: { email: ['Taken', 'Too long'] } }), undefined, ['Taken\nToo long']],
  [LOST, WORDS, [UNKNOWN]],
  [REFUSED, WORDS, ['Not deleted', 'It is in use.']],
  [new GraphQlMutationError({}), WORDS, ['Not deleted', 'Please try again.']],
  [failed('Variable "$id" is missing.'), { text: 'It was not deleted.' }, ['It was not deleted.']],
  [REFUSED, { text: 'It was not deleted.' }, ['It is in use.']],
])('a failed write: %s with %j', (failure, words, [title, description]) => {
  const open = jest.fn();
  alertFailedWrite(failure, words);
  // Telling of the same failure again still works, because the note that it was told only silences
  // `alertIfLost`. The counts below also show that a toast replaces the alert.
  alertFailedWrite(failure, { ...words, toast: { open } });
  expect(alert.mock.calls).toEqual([[title, description]]);
  expect(open.mock.calls).toEqual([[{ variant: 'error', title, description }]]);
});

// The subject goes before the details unless the heading already names it. With no details and
// "Aspen" in the title, nothing is left to add.
test.each([
  [{ title: 'Not deleted', text: 'Please try again.' }, ['Not deleted', 'Aspen: Please try again.']],
  [{ title: "Couldn't delete Aspen", text: 'Please try again.' }, ["Couldn't delete Aspen", 'Please try again.']],
  [{ title: "Couldn't delete Aspen" }, ["Couldn't delete Aspen", undefined]],
])('a failed write of %j says once what it was about', (words, told) => {
  const failure = new Error('Broken');
  noteSubject(failure, 'Aspen');
  alertFailedWrite(failure, words);
  expect(alert.mock.calls).toEqual([told]);
});

// A lost answer gets plain advice here, since a read leaves no question of whether something was
// saved.
test.each([
  [LOST, 'Please try again in a moment.'],
  [REFUSED, 'It is in use.'],
])('a failed download leaves no doubt about what was saved: %s', (failure, advice) => {
  alertFailedRead(failure, 'No file');
  expect(alert.mock.calls).toEqual([['No file', advice]]);
});

// Zero means that the form shows the failure itself. `REFUSED_WHOLE` is alerted although it is a
// refusal, because it isn't a `GraphQlMutationError`. The status 500 is alerted despite its
// `detail`, as its outcome is unknown.
test.each([
  [LOST, 1],
  [new APIError(), 1],
  [new APIError({ status: 500, data: { detail: 'Sorry, something went wrong.' } }), 1],
  [REFUSED_WHOLE, 1],
  [REFUSED, 0],
  [new GraphQlMutationError({}), 0],
  [new APIError({ status: 400, data: { email: ['Taken'] } }), 0],
])("a form's submission that failed with %s is alerted %d times, and goes on to the form", (failure, count) => {
  expect(() => alertUnlessRefused(failure)).toThrow(failure);
  expect(alert).toHaveBeenCalledTimes(count);
});

test.each([
  failed('Not in the demo.', { code: 'DEMO_HOUSEHOLD_ACTION_BLOCKED' }),
  // Has signed the person out, and the welcome screen says why.
  new ServerError('Refused', { response: new Response(null, { status: 401 }), bodyText: '' }),
])('what the client tells on every screen is not told again: %s', (error) => {
  // The 401 counts as told only when a store shows that nobody is logged in or the session is
  // over. Without a store it would be alerted like other errors.
  createTestStore();
  for (const tell of [showErrorAlert, errorAlert, alertFailedWrite]) tell(error);
  expect(() => alertUnlessRefused(error)).toThrow(error);
  expect(alert).not.toHaveBeenCalled();
});

// Only an `APIError` is alerted, while a plain error is just reported. The `APIError` without an
// answer is alerted but leaves no report.
test.each([
  // error, alerts, levels reported
  [new APIError({ status: 400, data: { detail: 'Wrong password.' } }), ['Wrong password.'], ['warning']],
  [new APIError({ status: 502, data: '<html>' }), ['Sorry, something went wrong. Please try again.'], ['warning']],
  [new APIError(), ['Sorry, something went wrong. Please try again.'], []],
  [new Error('A bug'), [], ['error']],
])('handleAPIError of %p', (error, titles, levels) => {
  handleAPIError(error);
  expect(alert.mock.calls.flat()).toEqual(titles);
  expect(errorReports.getRecent().map(({ level }) => level)).toEqual(levels);
});

test('reports and feedback leave the device only when a collector is named', async () => {
  // The outbox sends on a timer even with a delay of 0, so fake timers let the test decide when
  // that happens.
  jest.useFakeTimers();
  createTestStore();
  const requests = stubFetch(() => ({}));

  captureException(new Error('Kept'));
  await sendUserFeedback('It crashed.');
  // The feedback is the newest report, and its `event_id` points to the exception captured just
  // before it.
  expect(errorReports.getRecent().at(-1)?.extra).toMatchObject({
    name: 'Anonymous',
    event_id: errorReports.getRecent()[0]?.id,
  });

  configureErrorService({ url: 'https://key@errors.test/42' });
  captureException(new Error('Sent'));
  jest.runAllTimers();
  // The configuration belongs to the module and would otherwise stay in force for the tests that
  // follow.
  configureErrorService({});
  jest.useRealTimers();
  // The key is cut from the address, and the header carries the address with the key in it.
  expect(requests).toMatchObject([
    { url: 'https://errors.test/42', headers: { Authorization: 'DSN https://key@errors.test/42' } },
  ]);
  // The array has to match in length too, so "Kept", captured before a collector was named, was
  // not sent along.
  expect(JSON.parse(requests[0]?.body ?? '')).toMatchObject([{ message: 'Sent' }]);
});

test('ErrorBoundary draws its stand-in and reports the failure', async () => {
  // React logs errors that a boundary catches, which would clutter the test's output.
  const consoleError = jest.spyOn(console, 'error').mockImplementation();
  const Broken = () => {
    throw new Error('Broken');
  };
  await render(
    <ErrorBoundary errorComponent={<Text>Not available</Text>}>
      <Broken />
    </ErrorBoundary>,
  );
  consoleError.mockRestore();

  expect(screen.getByText('Not available')).toBeOnTheScreen();
  expect(errorReports.getRecent()).toMatchObject([{ message: 'Broken' }]);
});

test('an uncaught error that the app survives is reported, and a fatal one is left to the handler', () => {
  const handler = jest.fn();
  errorHandlers.initializeUncaughtExceptionHandler(handler);
  const raise = jest.mocked(onUncaughtError).mock.lastCall?.[0];

  raise?.(new Error('Rejected'), false);
  raise?.(new Error('Crashed'), true);

  // "Crashed" is missing because a fatal error goes to the handler without being captured here.
  expect(errorReports.getRecent().map(({ message }) => message)).toEqual(['Rejected']);
  expect(handler).toHaveBeenLastCalledWith(new Error('Crashed'), true);
});
