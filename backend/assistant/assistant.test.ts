/*
 * Drives the assistant through a running test server, as its members' apps would: each test opens
 * chats, asks questions and checks the replies, the events heard and the refusals. Most tests
 * create a household of their own, so their clocks, chats and switches don't meet. The ledger
 * `home` is the exception: it is filled once before the tests, and whichever test adds to it must
 * also remove what it added. Clocks are set or advanced by hand wherever a day or a waiting time
 * matters.
 */
import { MINUTE_MS } from '../frame/dates.ts';
import { createThread, listen, openChat } from '../testing/assistant.ts';
import { joinHousehold } from '../testing/joinHousehold.ts';
import { createLedger, type Ledger } from '../testing/ledger.ts';
import { setUpTestServer } from '../testing/testServer.ts';

const server = setUpTestServer();
const QUESTION = 'How much did I spend on groceries this month?';
const EVENTS = ['Mobile_OnMessageCreated', 'Mobile_OnMessageUpdated', 'Web_OnMessageThreadUpdated'];
/**
 * A list with one element, so `toEqual` also fails when a second error comes along.
 */
const NOT_FOUND = [expect.objectContaining({ message: expect.stringContaining('not found') as string })];

/** The messages of the subscriptions' events, without their fields' wrappings. */
const flatten = (heard: unknown[]) =>
  heard.map((event) => Object.values((event as { data: Record<string, object> }).data)[0]);

let home: Ledger;
beforeAll(async () => {
  home = await createLedger(server);
  await home.add('Greenleaf', -12.34);
});

test('a question is answered step by step, and only its member hears and sees it', async () => {
  const member = await server.createHousehold({ sample: true, transactions: 100 });
  const partner = await joinHousehold(server, member, 'partner@example.com');
  // Both members listen before the chat is opened, or its first events would be missed.
  const mine = await listen(server.url(), member.user.token, ...EVENTS);
  const theirs = await listen(server.url(), partner.token, ...EVENTS);
  const chat = await openChat(server, member);
  expect(await chat.ask(QUESTION)).toMatchObject({ assistantResponseState: 'completed' });

  const { messages, subject } = await chat.read();
  expect(messages.map(({ __typename }) => __typename)).toEqual([
    'UserMessage',
    ...messages.slice(1, -1).map(() => 'AssistantStatusMessage'),
    'AssistantMessage',
  ]);
  // The expected list above takes its length from the messages themselves, so a question and an
  // answer with no step between them would pass it. This demands at least one step.
  expect(messages.length).toBeGreaterThan(2);
  const events = flatten(mine.heard);
  // `toMatchObject` compares the lengths of arrays too, so each message must be heard exactly
  // once, in the order in which the thread keeps them.
  expect(events.filter((event) => event && 'message' in event)).toMatchObject(
    messages.map(({ id, content }) => ({ message: { id, content } })),
  );
  // The thread is announced twice: without a subject while the answer is outstanding, then with
  // its subject once the answer is there.
  expect(events.filter((event) => event && 'messageThread' in event)).toMatchObject([
    { messageThread: { id: chat.threadId, subject: null, hasOutstandingAssistantRequests: true } },
    { messageThread: { id: chat.threadId, subject, hasOutstandingAssistantRequests: false } },
  ]);

  const { threadId } = chat;
  // The partner shares the household but not the chat: no event, no entry in the list, and "not
  // found" for reading, rating, writing, cancelling and deleting alike.
  expect(theirs.heard).toEqual([]);
  expect((await partner.graphql('Common_GetMessageThreads')).messageThreads).toEqual([]);
  for (const [operation, variables] of [
    ['Common_GetMessageThread', { threadId }],
    ['Common_GetAssistantFeedback', { threadId }],
    ['Common_SendMessage', { input: { threadId, content: QUESTION } }],
    ['Common_CancelMessageThread', { threadId }],
    ['Common_DeleteMessageThread', { id: threadId }],
  ] as const) {
    expect((await partner.send(operation, variables)).errors).toEqual(NOT_FOUND);
  }
  mine.stop();
  theirs.stop();
});

test('chats about the same have subjects of their own', async () => {
  const member = await server.createHousehold();
  // The day becomes part of the second and third subjects, so it has to be fixed.
  member.setClock('2026-03-18T12:00:00Z');
  const subjects = [];
  for (let count = 0; count < 3; count += 1) {
    const chat = await openChat(server, member);
    await chat.ask("What's my net worth?");
    subjects.push((await chat.read()).subject);
  }
  // A subject that is taken gets the day, and one taken with its day gets a number as well.
  expect(subjects).toEqual(['Net worth', 'Net worth, March 18', 'Net worth, March 18 (2)']);
});

test('a question is about the days that were meant when the chat began', async () => {
  const member = await server.createHousehold({ sample: true, transactions: 50, now: '2026-03-31T12:00:00Z' });
  const chat = await openChat(server, member);
  await chat.ask('What did we spend this month?');
  // Midnight has passed between the two questions. "On what?" leans on "this month", which was
  // asked on March 31 and so has to stay March, though the clock now says April.
  member.setClock('2026-04-01T12:00:00Z');
  expect((await chat.ask('On what?'))?.content).toContain('March 2026');
});

test('an edit of a transaction shows in the next answer', async () => {
  const chat = await openChat(server, home);
  const id = await home.add('Greenleaf', -100);
  // 12.34 from the setup and the new 100 make 112.34.
  expect((await chat.ask(QUESTION))?.content).toContain('$112.34');
  await home.mutate('Common_DeleteTransactionMutation', { input: { id } });
  // The dollar sign matters here: "$112.34" contains "12.34" but not "$12.34", so an outdated
  // answer fails. Deleting the transaction also leaves `home` as it was.
  expect((await chat.ask(QUESTION))?.content).toContain('$12.34');
});

test('a message needs AI to be on, consent, words, and not too many of them', async () => {
  const fresh = await server.createHousehold({ sample: true, transactions: 10 });
  const threadId = await createThread(fresh);
  // Gives the message of the first refusal, or undefined when the message was accepted.
  const send = async (content: string) => {
    const { errors } = await fresh.send('Common_SendMessage', { input: { threadId, content } });
    return errors?.[0]?.message;
  };
  expect(await send('Hi')).toMatch('accept the terms');
  // Opening a chat this way also settles the consent, and for the member rather than for one
  // thread: `send` still writes to the earlier thread and now gets as far as the checks of its
  // words.
  const chat = await openChat(server, fresh);
  expect(await send('  ')).toMatch('write a message');
  // One character over the limit; the loop below sends messages of exactly 4000.
  expect(await send('x'.repeat(4001))).toMatch('at most 4000');
  const setAi = (isOn: boolean) =>
    fresh.graphql(
      'mutation ($isOn: Boolean) { updateHouseholdPreferences(input: { aiAssistantEnabled: $isOn }) { householdPreferences { id } } }',
      { isOn },
    );
  await setAi(false);
  expect(await send('Hi')).toMatch('switched off');
  await setAi(true);

  for (let count = 0; count < 10; count += 1) await chat.ask('x'.repeat(4000));
  expect((await chat.send('Hi')).errors).toMatchObject([{ extensions: { code: 'TOO_MANY_REQUESTS' } }]);
  // The test's own clock moves, so the limit lifts without a real minute of waiting.
  fresh.advanceClock(MINUTE_MS);
  expect((await chat.send('Hi')).errors).toBeUndefined();
});

test('replies are rated, and chats deleted', async () => {
  const member = await server.createHousehold();
  const chats = [await openChat(server, member), await openChat(server, member), await openChat(server, member)];
  // Indexed elements count as possibly undefined for the compiler; the cast says that the first
  // two exist.
  const [first, second] = chats as [(typeof chats)[0], (typeof chats)[0]];
  const reply = await first.ask('Hello');
  await second.ask('Hello');
  const rate = (input: object) => member.send('Common_SubmitAssistantFeedback', { input });
  await rate({ messageId: reply?.id, feedbackType: 'positive', details: [] });
  await rate({ messageId: reply?.id, feedbackType: 'negative', details: ['Inaccurate'] });
  const question = (await first.read()).messages[0];
  // The question is the member's own message, but only the assistant's replies can be rated.
  expect((await rate({ messageId: question?.id, feedbackType: 'positive' })).errors).toHaveLength(1);
  expect((await rate({ messageId: reply?.id, feedbackType: 'so-so' })).errors).toHaveLength(1);
  const { assistantFeedbackByThread } = await member.graphql('Common_GetAssistantFeedback', {
    threadId: first.threadId,
  });
  expect(assistantFeedbackByThread).toMatchObject([
    { messageId: reply?.id, feedbackType: 'positive', details: [] },
    { messageId: reply?.id, feedbackType: 'negative', details: ['Inaccurate'] },
  ]);

  // With the first chat gone and the third unused, the second is the one left for the count of
  // deleted threads below.
  await member.graphql('Common_DeleteMessageThread', { id: first.threadId });
  expect((await first.send('Hello')).errors).toEqual(NOT_FOUND);
  // The third was never used, so nobody has seen it.
  expect(await member.graphql('Common_DeleteAllMessageThreads')).toMatchObject({
    deleteAllMessageThreads: { success: true, affectedCount: 1, errors: null },
  });
  // The messages have to go with their threads, whether these were deleted singly or all at once.
  expect(await member.scope.db.selectFrom('assistantMessage').selectAll().execute()).toEqual([]);
});

test('smart prompts are kept with how often they were shown and chosen', async () => {
  const sample = await server.createHousehold({ sample: true, transactions: 300 });
  interface Prompts {
    smartPrompts: { id: string; promptText: string; impressionCount: number; clickCount: number }[];
  }
  const read = async () => (await sample.graphql<Prompts>('Common_GetSmartPrompts')).smartPrompts;
  const prompts = await read();
  expect(prompts.length).toBeGreaterThanOrEqual(3);
  const [first, ...others] = prompts;
  const promptIds = prompts.map(({ id }) => id);
  expect(await sample.graphql('Common_RecordSmartPromptImpressions', { promptIds })).toEqual({
    recordSmartPromptImpressions: { updatedCount: prompts.length },
  });
  await sample.graphql('Common_RecordSmartPromptClick', { promptId: first?.id });
  // The counts come after the spread and so replace the ones read before. All else must be equal,
  // which shows that a second reading gives the same prompts and not new ones.
  expect(await read()).toEqual([
    { ...first, impressionCount: 1, clickCount: 1 },
    ...others.map((prompt) => ({ ...prompt, impressionCount: 1 })),
  ]);
  // A prompt of another household can't be clicked.
  expect((await home.send('Common_RecordSmartPromptClick', { promptId: first?.id })).errors).toHaveLength(1);
  const empty = await server.createHousehold();
  expect(await empty.graphql('Common_GetSmartPrompts')).toEqual({ smartPrompts: [] });
});

test('a subscription that nothing serves ends with an error', async () => {
  const { heard } = await listen(
    server.url(),
    home.user.token,
    'subscription { onBrowserAutomationStatus { status } }',
  );
  // Each round lets the event loop turn once, so that the server's reply can arrive; a loop
  // without the await would block it for good.
  while (heard.length === 0) await new Promise(setImmediate);
  expect(heard).toMatchObject([{ errors: [{ extensions: { code: 'NOT_IMPLEMENTED' } }] }]);
});
