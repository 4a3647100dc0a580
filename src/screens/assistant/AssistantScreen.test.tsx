/*
 * Runs the whole assistant screen against prepared server answers and checks what a member sees as
 * messages are sent, streamed, stopped, refused and deleted. The helpers build answers and
 * messages, and renderScreen mounts the screen with the client's subscriptions replaced by
 * subjects. Through tellCreated and tellUpdated a test then plays the server's part, in most cases
 * telling the question first and its reply after. Where the order of events matters, a request is
 * answered by a promise whose resolver the test keeps until the right moment.
 */
import { act, fireEvent, screen, userEvent, waitFor } from '@testing-library/react-native';
import type { OperationVariables, TypedDocumentNode } from '@apollo/client';
import { Alert } from 'react-native';
import { Subject } from 'rxjs';
import { client } from '@/lib/graphQl/client';
import { openThread } from '@/state/persistentUi/slice';
import {
  AssistantResponseState,
  Common_CancelMessageThreadDocument,
  Common_CreateThreadMutationDocument,
  Common_DeleteMessageThreadDocument,
  Common_GetMessageThreadDocument,
  Common_GetMessageThreadsDocument,
  Common_SendMessageDocument,
  Mobile_OnMessageCreatedDocument,
  Mobile_OnMessageUpdatedDocument,
  TriggerSource,
} from '@common/generated/graphql';
import { answer, renderWithApp, type AppOptions } from '@test/renderWithApp';
import { AssistantScreen, type AssistantScreenProps } from './AssistantScreen';
import type { Message } from './thread/threadMessages';

const THREAD_ID = '7';
const SUBJECT = 'Coffee in March';

/**
 * The default date lies after the screen's cutoff, so the member counts as consenting. Null means
 * no consent, while undefined takes the default.
 */
const member = (aiAssistantOptedInAt: string | null = '2026-01-01T00:00:00Z', aiAssistantEnabled = true) =>
  answer(Common_GetMessageThreadsDocument, {
    messageThreads: [{ id: THREAD_ID, subject: SUBJECT }],
    me: { id: 'ada', profile: { aiAssistantOptedInAt } },
    householdPreferences: { aiAssistantEnabled },
  });

const thread = (messages: object[] = [], hasOutstandingAssistantRequests = false) =>
  answer(Common_GetMessageThreadDocument, {
    messageThread: { id: THREAD_ID, subject: SUBJECT, hasOutstandingAssistantRequests, messages },
  });

const common = { threadId: THREAD_ID, createdAt: null };
const userMessage = (id: string, content: string): Message => ({
  ...common,
  __typename: 'UserMessage',
  id,
  content,
  user: null,
});
/**
 * Replies share one id, so a later one stands for the same message grown or changed. A test that
 * needs a second reply overrides the id.
 */
const reply = (content: string, assistantResponseState: AssistantResponseState = 'completed'): Message => ({
  ...common,
  __typename: 'AssistantMessage',
  id: 'reply',
  content,
  name: null,
  suggestedPrompts: [],
  debugInfo: null,
  assistantResponseState,
});

/** The screen, and the server's news. */
async function renderScreen(props: AssistantScreenProps = {}, { answers = [], ...options }: AppOptions = {}) {
  // Holds one subject for each subscription document. Subscribing again to the same document
  // replaces its subject, and news goes to the latest.
  const news = new Map<unknown, Subject<unknown>>();
  jest.spyOn(client, 'subscribe').mockImplementation((({ query }: { query: unknown }) => {
    news.set(query, new Subject());
    return news.get(query);
  }) as never);
  // Writes the data into the cache first and then informs the subscriber, so that both ways of
  // reading it agree. If nothing has subscribed to the document, just the cache changes.
  const tell = <Data, Variables extends OperationVariables>(query: TypedDocumentNode<Data, Variables>, data: Data) =>
    act(() => {
      // As the client itself does with what a subscription brings.
      client.cache.write({ query, result: data, dataId: 'ROOT_SUBSCRIPTION' });
      news.get(query)?.next({ data });
    });

  // A test's own answers follow the defaults, and the tests count on the later one to win:
  // member(null) must replace member().
  const app = await renderWithApp(<AssistantScreen {...props} />, {
    answers: [
      member(),
      thread(),
      answer(Common_CreateThreadMutationDocument, { createMessageThread: { messageThread: { id: THREAD_ID } } }),
      ...answers,
    ],
    ...options,
  });
  return {
    ...app,
    tellCreated: (message: Message) =>
      tell(Mobile_OnMessageCreatedDocument, {
        onMessageCreated: { __typename: 'MessageCreatedSubscription', message },
      }),
    tellUpdated: (message: Message) =>
      tell(Mobile_OnMessageUpdatedDocument, {
        onMessageUpdated: { __typename: 'MessageUpdatedSubscription', message },
      }),
  };
}

/**
 * The field isn't there until the member has loaded, hence the wait. The button stands beside it
 * and can be read at once.
 */
async function ask(text: string) {
  await fireEvent.changeText(await screen.findByLabelText('Message'), text);
  await userEvent.press(screen.getByRole('button', { name: 'Send' }));
}

test('a question shows before the server has it, and its answer grows below', async () => {
  // Does nothing until the screen asks for a thread. From then on it completes that request.
  let makeThread = () => {};
  const { requestsOf, tellCreated, tellUpdated } = await renderScreen(
    {},
    {
      answers: [
        answer(
          Common_CreateThreadMutationDocument,
          () =>
            new Promise((resolve) => {
              makeThread = () => resolve({ createMessageThread: { messageThread: { id: THREAD_ID } } });
            }),
        ),
      ],
    },
  );
  await ask('  How much was coffee? ');
  // The thread is still unmade here, so this text can't have come from the server. It is also
  // trimmed of the spaces typed around it.
  expect(screen.getByText('How much was coffee?')).toBeOnTheScreen();
  expect(screen.getByLabelText('Message')).toHaveDisplayValue('');

  // The message can be sent only now, as its input needs the id of the thread.
  await act(() => makeThread());
  await waitFor(() =>
    expect(requestsOf(Common_SendMessageDocument)).toEqual([
      {
        input: {
          threadId: THREAD_ID,
          content: 'How much was coffee?',
          fromRecommendedPrompt: false,
          triggerSource: TriggerSource.ASSISTANT,
        },
      },
    ]),
  );
  // While a reply is awaited, the button to stop takes the place of the one to send.
  expect(screen.getByRole('button', { name: 'Stop' })).toBeOnTheScreen();

  await tellCreated(userMessage('question', 'How much was coffee?'));
  await tellCreated(reply('You spent', AssistantResponseState.LOADING));
  // The server's copy has another id than the message shown early, yet it must replace that one
  // and not stand beside it.
  expect(screen.getAllByText('How much was coffee?')).toHaveLength(1);
  // The same reply comes again with more text and in its completed state, which also brings the
  // send button back.
  await tellUpdated(reply('You spent $12.'));
  expect(await screen.findByText('You spent $12.')).toBeOnTheScreen();
  expect(screen.getByRole('button', { name: 'Send' })).toBeOnTheScreen();
});

test('a stopped answer stays stopped, though what was fetched before the stop comes later', async () => {
  const { tellCreated, tellUpdated, setAnswer } = await renderScreen(
    {},
    { answers: [answer(Common_CancelMessageThreadDocument, { cancelMessageThread: { success: true } })] },
  );
  await ask('How much was coffee?');
  const question = userMessage('1', 'How much was coffee?');
  await tellCreated(question);

  // Lets the test decide when the fetched thread lands. It is replaced once the fetch has been
  // made.
  let arrive = () => {};
  const growing = reply('You spent', AssistantResponseState.LOADING);
  setAnswer(
    answer(
      Common_GetMessageThreadDocument,
      () =>
        new Promise((resolve) => {
          // This snapshot is from before the stop: the reply is still loading in it and a request
          // is outstanding.
          const messages = [question, growing];
          const messageThread = { id: THREAD_ID, subject: SUBJECT, hasOutstandingAssistantRequests: true, messages };
          arrive = () => resolve({ messageThread });
        }),
    ),
  );
  await userEvent.press(screen.getByRole('button', { name: 'Stop' }));
  // The reply's creation is told after the stop was pressed, and its cancellation follows.
  await tellCreated(growing);
  await tellUpdated(reply('You spent', AssistantResponseState.CANCELLED));
  // The old snapshot arrives last. If it overwrote the cancelled state, the reply would be loading
  // again and there would be no offer to continue.
  await act(() => arrive());

  await userEvent.press(await screen.findByText('continue'));
  await tellCreated(userMessage('2', 'continue'));
  // An id of its own makes this a second reply rather than an update of the stopped one.
  await tellCreated({ ...reply('You spent $12.'), id: 'whole' });
  expect(await screen.findByText('You spent $12.')).toBeOnTheScreen();
  // The whole answer can be rated, and the stopped one adds no such button.
  expect(screen.getAllByRole('button', { name: 'Good answer' })).toHaveLength(1);
});

test('a text that could not be sent goes back into the field', async () => {
  await renderScreen({}, { answers: [answer(Common_SendMessageDocument, new Error('The connection was cut'))] });
  await ask('How much was coffee?');
  await waitFor(() => expect(screen.getByLabelText('Message')).toHaveDisplayValue('How much was coffee?'));
  // A text query doesn't match what a field contains, so this shows that the message has left the
  // chat.
  expect(screen.queryByText('How much was coffee?')).toBeNull();
});

test('what the screen was opened to ask waits for consent, and is asked once in a new chat', async () => {
  const { requestsOf, setAnswer, tellCreated } = await renderScreen(
    { source: 'dashboard_widget_net_worth', initialMessage: 'How is my net worth?' },
    { answers: [member(null)] },
  );
  const button = await screen.findByRole('button', { name: 'Continue' });
  // The initial message is held back as long as consent is missing.
  expect(requestsOf(Common_SendMessageDocument)).toEqual([]);

  // Set before the press, so that whatever is fetched from here on finds the member consenting.
  setAnswer(member());
  await userEvent.press(button);
  // Brings the consent to the screen, which sets the waiting message free.
  await act(() => client.refetchQueries({ include: [Common_GetMessageThreadsDocument] }));
  await waitFor(() => expect(requestsOf(Common_SendMessageDocument)).toHaveLength(1));
  // The source that the screen was opened from decides the trigger: the net worth widget gives
  // INSIGHTS_NET_WORTH, not the ASSISTANT of a typed question.
  expect(requestsOf(Common_SendMessageDocument)[0]?.input).toMatchObject({
    content: 'How is my net worth?',
    triggerSource: TriggerSource.INSIGHTS_NET_WORTH,
  });
  await tellCreated(userMessage('question', 'How is my net worth?'));
  await tellCreated(reply('It grew.'));
  expect(await screen.findByText('It grew.')).toBeOnTheScreen();
});

describe('with a chat from earlier today', () => {
  // The chat is opened through the store after the screen has mounted, so the screen must follow
  // the stored thread.
  const renderChat = async (answers: AppOptions['answers'] = []) => {
    const app = await renderScreen({}, { answers: [thread([userMessage('1', 'Hello'), reply('Hi!')]), ...answers] });
    await act(() => app.store.dispatch(openThread(THREAD_ID)));
    return app;
  };

  test('it opens there', async () => {
    await renderChat();
    expect(await screen.findByText('Hi!')).toBeOnTheScreen();
    expect(screen.getByText(SUBJECT)).toBeOnTheScreen();
  });

  test('its name is gone with it while the household has switched the assistant off', async () => {
    // Undefined keeps the default consent, so the household's switch alone is what differs.
    await renderChat([member(undefined, false)]);
    expect(await screen.findByText('You’ve turned off this feature')).toBeOnTheScreen();
    expect(screen.queryByText(SUBJECT)).toBeNull();
  });

  test('it stays when the server does not delete it, and says so', async () => {
    // The spy may carry calls from before, and the counts below must start from zero.
    const alert = jest.spyOn(Alert, 'alert').mockClear();
    await renderChat([answer(Common_DeleteMessageThreadDocument, { deleteMessageThread: { success: false } })]);
    await screen.findByText('Hi!');
    await userEvent.press(screen.getByRole('button', { name: 'More options' }));
    await userEvent.press(await screen.findByRole('menuitem', { name: 'Delete this chat' }));
    await waitFor(() => expect(alert).toHaveBeenCalledTimes(1));
    // The first alert asks for confirmation. Its third argument holds the buttons, and pressing
    // Delete there is what sends the request.
    await act(() => alert.mock.calls[0]?.[2]?.find(({ text }) => text === 'Delete')?.onPress?.());
    // The second alert reports the failure, and the chat must still be there behind it.
    await waitFor(() => expect(alert).toHaveBeenCalledTimes(2));
    expect(screen.getByText('Hi!')).toBeOnTheScreen();
  });
});
