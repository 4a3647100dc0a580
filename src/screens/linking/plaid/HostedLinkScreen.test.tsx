/*
 * Checks how the hosted Plaid screen follows a page that it can't hear from. The tests replace the
 * server's answer and move a fake clock past the polling interval, then look at the text, the
 * requests and the callbacks. They cover a failed look in between, an expired page and a person
 * who left early.
 */
import { fireEvent, screen } from '@testing-library/react-native';
import { answer, renderWithApp } from '@test/renderWithApp';
import { passTime } from '@test/passTime';
import { HostedLinkScreen, PLAID_HOSTED_LINK } from './HostedLinkScreen';

// These stay real so that pending async work can settle while the test moves the timers by hand.
beforeEach(() => jest.useFakeTimers({ doNotFake: ['queueMicrotask', 'nextTick', 'setImmediate'] }));
afterEach(() => jest.useRealTimers());

const LINK = { url: 'https://secure.plaid.com/hl/sample', isDone: false, hasLeft: false, isOver: false };

async function renderLink(state: Partial<typeof LINK> = {}) {
  const handlers = { onSuccess: jest.fn(), onExit: jest.fn(), onAgain: jest.fn() };
  const app = await renderWithApp(<HostedLinkScreen linkToken="link-sample" isRepair={false} {...handlers} />, {
    answers: [answer(PLAID_HOSTED_LINK, { plaidHostedLink: { ...LINK, ...state } })],
  });
  // Lets the first answer arrive, so that each test starts with the link on screen.
  await passTime(100);
  return { ...app, ...handlers };
}

test('goes on through a moment in which Plaid doesn’t answer', async () => {
  const { setAnswer, close, onSuccess, onExit } = await renderLink();
  await fireEvent.press(screen.getByText('Open Plaid'));
  expect(screen.getByText('Go on in the other tab')).toBeOnTheScreen();

  setAnswer(answer(PLAID_HOSTED_LINK, new Error('Down')));
  // Just over the interval of 3000 ms, so one more look takes place. It fails, and the earlier
  // answer stays on screen.
  await passTime(3100);
  expect(screen.getByText('Go on in the other tab')).toBeOnTheScreen();

  const done = { ...LINK, isDone: true, publicToken: 'public-sample', plaidInstitutionId: 'ins_3' };
  setAnswer(answer(PLAID_HOSTED_LINK, { plaidHostedLink: done }));
  await passTime(3100);
  expect(onSuccess).toHaveBeenCalledWith(expect.objectContaining({ publicToken: 'public-sample' }));
  expect(close).toHaveBeenCalledWith('dismissModal');
  // The screen has gone on by itself, which must not count as leaving.
  expect(onExit).not.toHaveBeenCalled();
});

test('a page that has been open for too long is asked for no more, and a new one can be opened', async () => {
  const { requestsOf, close, onAgain, unmount, onExit } = await renderLink({ isOver: true });
  await passTime(10_000);
  // Ten seconds would hold three more looks at 3000 ms each; an expired page ends the polling
  // after the first.
  expect(requestsOf(PLAID_HOSTED_LINK)).toHaveLength(1);
  await fireEvent.press(screen.getByText('Open Plaid again'));
  expect(close).toHaveBeenCalledWith('dismissModal');
  // A new page after an expired one has no focus, unlike the choice of loans in the next test.
  expect(onAgain).toHaveBeenCalledWith(undefined);
  // Unmounts by hand to run the exit check, which has to stay silent once a new page was asked
  // for.
  await unmount();
  expect(onExit).not.toHaveBeenCalled();
});

test('whoever has left Plaid can have it look for loans alone', async () => {
  const { onAgain } = await renderLink({ hasLeft: true });
  await fireEvent.press(screen.getByText('Only loans'));
  expect(onAgain).toHaveBeenCalledWith('loans');
});
