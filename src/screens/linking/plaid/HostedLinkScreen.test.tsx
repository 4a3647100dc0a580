import { fireEvent, screen } from '@testing-library/react-native';
import { answer, renderWithApp } from '@test/renderWithApp';
import { passTime } from '@test/passTime';
import { HostedLinkScreen, PLAID_HOSTED_LINK } from './HostedLinkScreen';

beforeEach(() => jest.useFakeTimers({ doNotFake: ['queueMicrotask', 'nextTick', 'setImmediate'] }));
afterEach(() => jest.useRealTimers());

const LINK = { url: 'https://secure.plaid.com/hl/sample', isDone: false, hasLeft: false };

test('goes on through a moment in which Plaid doesn’t answer', async () => {
  const [onSuccess, onExit] = [jest.fn(), jest.fn()];
  const { setAnswer, close } = await renderWithApp(
    <HostedLinkScreen linkToken="link-sample" onSuccess={onSuccess} onExit={onExit} />,
    { answers: [answer(PLAID_HOSTED_LINK, { plaidHostedLink: LINK })] },
  );
  await passTime(100);
  await fireEvent.press(screen.getByText('Open Plaid'));
  expect(screen.getByText('Go on in the other tab')).toBeOnTheScreen();

  setAnswer(answer(PLAID_HOSTED_LINK, new Error('Down')));
  await passTime(3100);
  expect(screen.getByText('Go on in the other tab')).toBeOnTheScreen();

  const done = { ...LINK, isDone: true, publicToken: 'public-sample', plaidInstitutionId: 'ins_3' };
  setAnswer(answer(PLAID_HOSTED_LINK, { plaidHostedLink: done }));
  await passTime(3100);
  expect(onSuccess).toHaveBeenCalledWith(expect.objectContaining({ publicToken: 'public-sample' }));
  expect(close).toHaveBeenCalledWith('dismissModal');
  expect(onExit).not.toHaveBeenCalled();
});
