/*
 * Tests the sparkles button, the consent card and the AI settings in a rendered app, with the
 * GraphQL answers chosen by each test. The checks are on what comes out: screens opened, requests
 * sent, words shown and the thread kept in the store.
 */
import { act, screen, userEvent, waitFor } from '@testing-library/react-native';
import { Alert, StyleSheet, type ViewStyle } from 'react-native';
import { openThread, setAssistantRateLimit } from '@/state/persistentUi/slice';
import { getAssistantState } from '@/state/persistentUi/selectors';
import { AppScreenSource } from '@common/constants/analytics';
import {
  Common_DeleteAllMessageThreadsDocument,
  Common_GetAssistantAnswererDocument,
  Common_GetHouseholdPreferencesDocument,
} from '@common/generated/graphql';
import { answer, renderWithApp } from '@test/renderWithApp';
import { AiOptInCard } from './components/AiOptInCard';
import { InsightsButton } from './InsightsButton';
import { PreferencesAISettingsScreen } from './PreferencesAISettingsScreen';

const preferences = (aiAssistantEnabled: boolean) =>
  answer(Common_GetHouseholdPreferencesDocument, { householdPreferences: { aiAssistantEnabled } });

const PROMPT = 'Provide insights about my savings goals';

test('the sparkles open the assistant with their question, but not during its pause', async () => {
  const { opened, store } = await renderWithApp(
    <InsightsButton content={PROMPT} source={AppScreenSource.DashboardWidgetGoals} />,
    { answers: [preferences(true)] },
  );
  const button = await screen.findByRole('button', { name: PROMPT });
  // A minute ahead, so that the pause can't run out while the press is tried.
  await act(() => store.dispatch(setAssistantRateLimit(Date.now() + 60_000)));
  await userEvent.press(button);
  // The button was found before, so the empty list is owed to the pause and not to a missing
  // button.
  expect(opened).toEqual([]);

  // A moment already past ends the pause.
  await act(() => store.dispatch(setAssistantRateLimit(Date.now() - 1)));
  await waitFor(() => expect(button).toBeEnabled());
  await userEvent.press(button);
  expect(opened).toMatchObject([{ as: 'modal', routeName: 'Assistant', props: { initialMessage: PROMPT } }]);
});

test('a household with AI features off sees no sparkles', async () => {
  const { requestsOf } = await renderWithApp(
    <InsightsButton content={PROMPT} source={AppScreenSource.DashboardWidgetGoals} />,
    { answers: [preferences(false)] },
  );
  // Ties the missing button to a household whose preferences were asked for, rather than to a
  // render that made no request.
  await waitFor(() => expect(requestsOf(Common_GetHouseholdPreferencesDocument)).toHaveLength(1));
  expect(screen.queryByRole('button')).toBeNull();
});

// The first pattern tries its lookahead before each character, so it matches only a text without
// "use AI" or "uses AI" anywhere. The s flag lets the dot cross line breaks.
test.each([
  [true, /^((?!uses? AI).)*$/s],
  [false, /uses? AI to answer questions/],
])('where answers come without a language model: %s, the settings say so', async (isAssistantLocal, words) => {
  await renderWithApp(<PreferencesAISettingsScreen />, {
    answers: [
      preferences(true),
      answer(Common_GetAssistantAnswererDocument, { assistantAnswerer: 'By whom', isAssistantLocal }),
    ],
  });
  // The answerer's line adds the full stop. Once it shows, the query has answered, and the
  // description beside it has its final words.
  await screen.findByText('By whom.');
  expect(screen.getByText(/explain your finances/)).toHaveTextContent(words);
});

test('the question for consent ends above what the system draws at the lower edge', async () => {
  await renderWithApp(<AiOptInCard variant="assistant" />);
  const button = await screen.findByRole('button');
  const footer = StyleSheet.flatten(button.parent?.props.style as ViewStyle);
  // The card adds space of its own to the bottom inset, and the sum has to exceed 34, not just
  // reach it.
  expect(footer?.paddingBottom).toBeGreaterThan(34);
});

// A refusal can arrive as a normal answer with success false, and the open chat must then stay
// open.
test.each([
  [true, null],
  [false, 'thread-1'],
])('when the server says %s to deleting all chats, the open one is %s', async (success, threadId) => {
  // Spying on the same method again gives back the earlier spy, so its calls are cleared for
  // lastCall to belong to this run.
  const alert = jest.spyOn(Alert, 'alert').mockClear();
  const { store, requestsOf } = await renderWithApp(<PreferencesAISettingsScreen />, {
    answers: [
      preferences(true),
      answer(Common_DeleteAllMessageThreadsDocument, {
        deleteAllMessageThreads: { success, affectedCount: 2, errors: null },
      }),
    ],
  });
  await act(() => store.dispatch(openThread('thread-1')));
  await userEvent.press(screen.getByRole('button', { name: 'Delete all chats' }));
  // The system's dialog isn't drawn in a test, so its Delete button is taken from the third
  // argument of the alert and pressed by hand.
  await act(() => alert.mock.lastCall?.[2]?.find(({ text }) => text === 'Delete')?.onPress?.());
  // Awaited first because the thread is already 'thread-1' before any answer. In the refused case
  // the last check alone would pass too early.
  await waitFor(() => expect(requestsOf(Common_DeleteAllMessageThreadsDocument)).toHaveLength(1));
  await waitFor(() => expect(getAssistantState(store.getState()).threadId).toBe(threadId));
});
