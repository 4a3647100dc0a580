/*
 * Walks through the recap flow as a member would, from consent through reading and rating to the
 * follow-up, and through its failures. Queries get prepared answers, while recaps and errors are
 * mostly dispatched into the store by hand, in place of a finished generation. The `isLoading`
 * flag of the recap state shows whether generation was started, which is how the tests tell
 * waiting from working.
 */
import { act, screen, userEvent } from '@testing-library/react-native';
import {
  Common_UpdateUserProfileDocument as UPDATE_PROFILE,
  Mobile_HasWeeklyRecapDocument as HAS_RECAP,
} from '@common/generated/graphql';
import { answer, renderWithApp, type AppOptions } from '@test/renderWithApp';
import { announceChanges } from '@/lib/graphQl/changes';
import { receiveRecap, receiveRecapError } from '@/state/recap/slice';
import { makeRecap } from '../recap.fixtures';
import { GET_RECAP_CONSENT, RecapFlowModal } from './RecapFlowModal';

const OPTED_IN_AT = '2026-01-01T12:00:00Z';

/**
 * Passing null leaves the member without consent; the second argument is the household's own
 * switch, on unless stated.
 */
const consent = (aiAssistantOptedInAt: string | null, aiAssistantEnabled = true) =>
  answer(GET_RECAP_CONSENT, {
    me: { id: 'ada', profile: { id: 'ada', aiAssistantOptedInAt } },
    householdPreferences: { aiAssistantEnabled },
  });

const recap = makeRecap();

/**
 * Waits for the button to appear, so a press may directly follow a step that changes the screen.
 */
const press = async (name: string) => userEvent.press(await screen.findByRole('button', { name }));

async function renderFlow(consentAnswer = consent(OPTED_IN_AT), options: AppOptions = {}) {
  const followUp = jest.fn();
  // Answers from the options come last, so that a test can replace the default for the same query.
  const app = await renderWithApp(<RecapFlowModal source="toast" onFollowUpPressed={followUp} />, {
    ...options,
    answers: [consentAnswer, answer(HAS_RECAP, { hasRecap: true }), ...(options.answers ?? [])],
  });
  return { ...app, followUp };
}

test('waits for consent before anything is made', async () => {
  const { store, setAnswer } = await renderFlow(consent(null));
  setAnswer(
    answer(UPDATE_PROFILE, () => {
      // Swapped before the mutation returns, so that reading the consent again after the write
      // finds the date.
      setAnswer(consent(OPTED_IN_AT));
      return { updateUserProfile: { userProfile: { id: 'ada', aiAssistantOptedInAt: OPTED_IN_AT } } };
    }),
  );
  expect(await screen.findByText('Your weekly financial check-in')).toBeOnTheScreen();
  // The opt-in card is already showing here, which proves that drawing the flow starts nothing by
  // itself.
  expect(store.getState().recap.isLoading).toBe(false);
  await press('Continue');
  expect(await screen.findByText('This might take a moment')).toBeOnTheScreen();
  expect(store.getState().recap.isLoading).toBe(true);
});

test('is read topic by topic, rated, and ends in a follow-up', async () => {
  // A recap and an error are both present on purpose: the recap has to win. Passing `undefined`
  // keeps the default consent.
  const { followUp } = await renderFlow(undefined, { state: { recap: { data: recap, error: 'An old one' } } });
  expect(await screen.findByRole('heading', { name: 'You kept $575.12 last week.' })).toBeOnTheScreen();
  await press('Not helpful');
  await press('Inaccurate');
  // The second reason takes the place of the first, as seen after coming back.
  await press('Unhelpful');
  await press('Next up: spending');
  expect(screen.getByRole('heading', { name: 'You spent $772.66.' })).toBeOnTheScreen();
  // Leaving the card and returning shows that ratings outlive the page they were given on.
  await press('Back');
  expect(screen.getByRole('button', { name: 'Inaccurate' })).toHaveProp('aria-pressed', false);
  expect(screen.getByRole('button', { name: 'Unhelpful' })).toHaveProp('aria-pressed', true);
  await press('Helpful');
  // The reasons belong to a lowered thumb, so raising it takes them away.
  expect(screen.queryByRole('button', { name: 'Unhelpful' })).toBeNull();
  await press('Next up: spending');
  await press('Finish reviewing your recap');
  expect(screen.getByText(/fixed rules, not from an AI model/)).toBeOnTheScreen();
  await press('Ask follow up questions');
  expect(followUp).toHaveBeenCalled();
});

test('tells of the week that is last by now, though another was when it was opened', async () => {
  const { store } = await renderFlow();
  await screen.findByText('This might take a moment');
  // A week this far ahead can't match the one the flow was opened in, yet its recap has to be
  // shown.
  const [dateRangeStart, dateRangeEnd] = ['2999-01-06', '2999-01-12'];
  await act(() => void store.dispatch(receiveRecap({ ...recap, dateRangeStart, dateRangeEnd })));
  expect(await screen.findByRole('heading', { name: 'You kept $575.12 last week.' })).toBeOnTheScreen();
});

test('a failure has words and another try', async () => {
  const { store } = await renderFlow();
  await screen.findByText('This might take a moment');
  await act(() => void store.dispatch(receiveRecapError('Timed out')));
  expect(await screen.findByText('No recap available')).toBeOnTheScreen();
  await press('Try again');
  // Another try must clear the error as well, or the failure would stay on screen in place of the
  // loading view.
  expect(store.getState().recap).toMatchObject({ isLoading: true, error: null });
  await act(() => void store.dispatch(receiveRecap(recap)));
  expect(await screen.findByText('You kept $575.12 last week.')).toBeOnTheScreen();
});

test('where a file is awaited, the failure says so, and another try is offered once it is there', async () => {
  // With no recap to be had, trying again would be pointless, so the failure comes without a
  // button.
  const { store, setAnswer } = await renderFlow(undefined, { answers: [answer(HAS_RECAP, { hasRecap: false })] });
  await screen.findByText('This might take a moment');
  await act(() => void store.dispatch(receiveRecapError('Nothing is known of this week.')));
  expect(await screen.findByText(/comes with the next file or login/)).toBeOnTheScreen();
  expect(screen.queryByRole('button', { name: 'Try again' })).toBeNull();
  setAnswer(answer(HAS_RECAP, { hasRecap: true }));
  // Changing the prepared answer does nothing until something asks again; this announcement brings
  // that about.
  await act(() => announceChanges('transactions'));
  await press('Try again');
  expect(store.getState().recap.isLoading).toBe(true);
});

test('a household without AI features is led to the switch', async () => {
  // The member has opted in, so it is the household's switch alone that holds the flow back.
  const { store, opened } = await renderFlow(consent(OPTED_IN_AT, false));
  await press('Go to settings');
  expect(opened).toMatchObject([{ routeName: 'PreferencesAISettings' }]);
  expect(store.getState().recap.isLoading).toBe(false);
});
