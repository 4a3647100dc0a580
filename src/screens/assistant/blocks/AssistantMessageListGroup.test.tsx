/*
 * Renders answers with prepared GraphQL results, then checks what stands on the screen, what was
 * requested and where a press leads. Most tests go through `renderGroup`, which takes messages,
 * the position in the chat and further results. The last test hands finished blocks straight to
 * `MessageBlocksRenderer`, since it is about one block failing among others.
 */
import { fireEvent, screen, waitFor } from '@testing-library/react-native';
import { answer, renderWithApp, type AppOptions } from '@test/renderWithApp';
import {
  AssistantResponseState,
  Common_GetAssistantFeedbackDocument as GET_FEEDBACK,
  Common_SubmitAssistantFeedbackDocument as SUBMIT_FEEDBACK,
  Mobile_TransactionsMessageBlockDocument as GET_TRANSACTIONS,
} from '@common/generated/graphql';
import type { MessageGroup } from '../messages/groupMessages';
import { Chat, fence, makeReply, makeStep } from './answers.fixtures';
import { AssistantMessageListGroup } from './AssistantMessageListGroup';
import { MessageBlocksRenderer } from './MessageBlocksRenderer';

type ChatProps = Omit<React.ComponentProps<typeof Chat>, 'children'>;

/**
 * An empty list of ratings comes first, so that a test needs to name that query only when ratings
 * matter to it.
 */
const renderGroup = (messages: MessageGroup, chat: ChatProps = {}, answers: AppOptions['answers'] = []) =>
  renderWithApp(
    <Chat {...chat}>
      <AssistantMessageListGroup messages={messages} />
    </Chat>,
    { answers: [answer(GET_FEEDBACK, { assistantFeedbackByThread: [] }), ...answers] },
  );

test('a long list shows five records that still exist, and a row opens what it names', async () => {
  const ids = ['1', '2', '3', '4', '5', '6', '7'];
  // Record 1 is asked for but does not come back, like one that has been deleted. Six remain: 2 to
  // 6 are the five shown at first, and 7 appears after "View all (6)".
  const results = ids.slice(1).map((id) => ({ id, merchant: { id, name: `Shop ${id}` } }));
  const { opened, requestsOf } = await renderGroup([makeReply(fence('data:transactions', { ids }))], {}, [
    answer(GET_TRANSACTIONS, { allTransactions: { results } }),
  ]);

  await screen.findByText('Shop 6');
  expect(requestsOf(GET_TRANSACTIONS)).toMatchObject([{ ids, transactionVisibility: 'all_transactions' }]);
  expect(screen.queryByText('Shop 7')).toBeNull();
  await fireEvent.press(screen.getByText('View all (6)'));
  await fireEvent.press(screen.getByText('Shop 7'));
  expect(opened).toMatchObject([{ routeName: 'TransactionDetailScreen', props: { transactionId: '7' } }]);
});

test('a block that names nothing asks for nothing', async () => {
  const { requestsOf } = await renderGroup([makeReply(`None.\n${fence('data:transactions', { ids: [] })}`)]);
  // Waiting for the text proves that the answer has been drawn; without it the check below could
  // pass too early.
  await screen.findByText('None.');
  expect(requestsOf(GET_TRANSACTIONS)).toEqual([]);
});

test('the latest stored rating shows, and a reason goes with the next', async () => {
  const rating = (feedbackType: string, createdAt: string, messageId = 'reply') => ({
    id: createdAt,
    feedbackType,
    createdAt,
    messageId,
    details: ['Unhelpful'],
  });
  // The negative rating of 12:02 has to win. It is listed before the older one of 12:01, so order
  // in the list does not help, and the one of 12:03 belongs to another message.
  const { requestsOf } = await renderGroup([makeReply('Hello')], {}, [
    answer(GET_FEEDBACK, {
      assistantFeedbackByThread: [
        rating('negative', '2026-01-05T12:02:00Z'),
        rating('positive', '2026-01-05T12:01:00Z'),
        rating('positive', '2026-01-05T12:03:00Z', 'another reply'),
      ],
    }),
  ]);

  await waitFor(() => expect(screen.getByLabelText('Bad answer')).toHaveProp('aria-pressed', true));
  await fireEvent.press(screen.getByText('Inaccurate'));
  // The ratings are requested once at first and again after the reason has been sent.
  await waitFor(() => expect(requestsOf(GET_FEEDBACK)).toHaveLength(2));
  // The stored detail 'Unhelpful' is not sent along, only the reason that was pressed.
  expect(requestsOf(SUBMIT_FEEDBACK)).toEqual([
    { input: { feedbackType: 'negative', messageId: 'reply', details: ['Inaccurate'] } },
  ]);
});

// The second value is what `sendMessage` should have received by the end: one message in the
// newest group, nothing in an earlier one.
test.each([
  [true, [{ content: 'Continue response', triggerSource: 'assistant' }]],
  [false, []],
])('a stopped answer keeps its text; newest %s, it can be continued', async (isLastGroup, sent) => {
  const sendMessage = jest.fn();
  // The fence breaks off inside its JSON, so only the text before it can be shown.
  const reply = makeReply('So far\n```data:table {"headers":["Na', AssistantResponseState.CANCELLED);
  await renderGroup([makeStep('1', 'Looking'), reply], { isCancelled: true, isLastGroup, screen: { sendMessage } });

  expect(screen.getByText('So far')).toBeOnTheScreen();
  expect(screen.queryByText('Loading table data...')).toBeNull();
  expect(screen.queryByLabelText('Copy')).toBeNull();
  await fireEvent.press(screen.getByText('continue'));
  // Flattening turns the calls into one list of arguments, which is empty when nothing was sent.
  expect(sendMessage.mock.calls.flat()).toEqual(sent);
});

test('a block that fails to draw takes no other with it', async () => {
  // React reports an error that a boundary catches to the console, and here one is expected.
  jest.spyOn(console, 'error').mockImplementation(() => {});
  // Blocks made by hand skip the parsing of message text, so the middle one can carry null as its
  // data.
  const block = (type: string, data: unknown) => ({ type, data, incomplete: false, messageId: '1' });
  await renderWithApp(
    <Chat>
      <MessageBlocksRenderer
        type="AssistantMessage"
        blocks={[block('text', { content: 'One' }), block('data:table', null), block('text', { content: 'Two' })]}
      />
    </Chat>,
  );
  expect(screen.getByText('One')).toBeOnTheScreen();
  expect(screen.getByText('Error loading message')).toBeOnTheScreen();
  expect(screen.getByText('Two')).toBeOnTheScreen();
});
