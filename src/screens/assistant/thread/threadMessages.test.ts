/*
 * Checks the pure functions that turn a thread's raw messages into what the screen shows. Messages
 * get one-letter ids, so idsOf can join a list into a short string and a single comparison covers
 * both which messages are there and their order.
 */
import { AssistantResponseState } from '@common/generated/graphql';
import { groupMessages } from '../messages/groupMessages';
import {
  addCreatedMessage,
  addPendingMessage,
  filterAssistantMessagesForThread,
  getQuestionToRetry,
  type Message,
} from './threadMessages';

const { LOADING, ERROR, COMPLETED, CANCELLED } = AssistantResponseState;

/**
 * The default thread '7' has to match the threadId given to the filter below, or the message would
 * be dropped. userId matters only for grouping, where a change of member starts a new group.
 */
const user = (id: string, userId = 'ada', threadId = '7'): Message => ({
  __typename: 'UserMessage',
  id,
  threadId,
  content: `Question ${id}`,
  user: { __typename: 'User', id: userId },
});
const reply = (id: string, assistantResponseState: AssistantResponseState = COMPLETED): Message => ({
  __typename: 'AssistantMessage',
  id,
  threadId: '7',
  assistantResponseState,
});
const step = (id: string): Message => ({ __typename: 'AssistantStatusMessage', id, threadId: '7' });

const idsOf = (messages: readonly Message[]) => messages.map(({ id }) => id).join('');

test('replies with their steps stand together, and so does what one member wrote in a row', () => {
  const messages = [step('a'), reply('b'), user('c'), user('d'), user('e', 'ben'), reply('f')];
  expect(groupMessages(messages).map(idsOf)).toEqual(['ab', 'cd', 'e', 'f']);
});

// The first entry with an id wins, so the LOADING copy of 'b' is discarded and the COMPLETED one
// stays.
test('a message that is told twice is there once, as it was', () => {
  const thread = { id: '7', messages: [user('a'), reply('b')] };
  expect(addCreatedMessage(thread, reply('b', LOADING)).messages).toEqual(thread.messages);
  expect(idsOf(addCreatedMessage(thread, step('c')).messages ?? [])).toBe('abc');
});

test("the member's message stands in until the server's copy is there", () => {
  const pending = { message: user('p') as never, countBefore: 1 };
  expect(idsOf(addPendingMessage([user('a'), reply('b')], pending))).toBe('abp');
  expect(idsOf(addPendingMessage([user('a'), reply('b'), user('c')], pending))).toBe('abc');
});

test.each([
  // what came last, stopped by the member, whether a reply is awaited, the reply's state
  [[user('a')], false, true, undefined],
  [[user('a'), step('b')], false, true, undefined],
  [[user('a'), reply('b', LOADING)], false, true, LOADING],
  [[user('a'), reply('b', LOADING)], true, false, CANCELLED],
  // The news of its stop was lost.
  [[user('a'), reply('b', LOADING), user('c')], false, true, CANCELLED],
  [[user('a'), reply('b', ERROR)], false, false, ERROR],
  [[user('a'), reply('b'), step('c')], false, false, COMPLETED],
])('case %#: the thread waits for a reply only while one can come', (messages, isStopped, isAwaited, state) => {
  // The backend flag is true in each case, so a false result must come from the stop or from a
  // reply that has ended.
  const shown = filterAssistantMessagesForThread({
    unfilteredMessages: [user('x', 'ada', 'another thread'), ...messages],
    threadId: '7',
    isOptimisticallyCancelled: isStopped,
    hasOutstandingAssistantRequestsFromBackend: true,
  });
  expect(idsOf(shown.messages)).toBe(idsOf(messages));
  expect(shown.hasOutstandingAssistantRequests).toBe(isAwaited);
  // Without a state in the row, no assistant message may be found: undefined is compared with
  // undefined.
  expect(shown.messages.find(({ __typename }) => __typename === 'AssistantMessage')).toEqual(
    state && expect.objectContaining({ assistantResponseState: state }),
  );
});

test('a question can be asked again only right after its reply has failed', () => {
  expect(getQuestionToRetry([user('a'), user('b'), step('c'), reply('d', ERROR)])).toBe('Question b');
  expect(getQuestionToRetry([user('a'), reply('b', ERROR), step('c')])).toBeUndefined();
  expect(getQuestionToRetry([reply('a', ERROR)])).toBeUndefined();
});
