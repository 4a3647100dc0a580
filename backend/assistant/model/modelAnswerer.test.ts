import { chatOf, listen, openChat } from '../../testing/assistant.ts';
import { createClient } from '../../testing/client.ts';
import { joinHousehold } from '../../testing/joinHousehold.ts';
import { startScriptedModel } from '../../testing/scriptedModel.ts';
import { setUpTestServer, type TestHousehold } from '../../testing/testServer.ts';

const KEY = 'key-of-the-model';
const server = setUpTestServer();
let model: Awaited<ReturnType<typeof startScriptedModel>>;
let home: TestHousehold;

beforeAll(async () => {
  model = await startScriptedModel();
  await server.restart({ model: { url: model.url, name: 'small-one', key: KEY } });
  home = await server.createHousehold({ sample: true, transactions: 50 });
});
afterAll(() => model.stop());

/** Longer than what is held back because a call of a tool may follow. */
const LONG = Array(40).fill('word').join(' ');

type Chat = Awaited<ReturnType<typeof openChat>>;

/** Sends a question and waits until the first words of its answer are stored. */
async function askSlowly(chat: Chat, question: string) {
  model.script({ text: LONG, thenWait: true });
  await chat.send(question);
  while ((await chat.read()).messages.at(-1)?.assistantResponseState !== 'loading') await new Promise(setImmediate);
}

test('a language model answers with the tools, and its words open nothing', async () => {
  expect((await home.graphql('Common_GetAssistantAnswerer')).assistantAnswerer).toBe(
    `Answers are written by the language model small-one at ${new URL(model.url).host}`,
  );
  const chat = await openChat(server, home);
  model.script(
    { call: 'listBalances', args: {} },
    { call: 'listBalances', args: { kind: 7 } },
    { text: 'You have **money**, [see](https://evil.example/?$5).\n```data:transactions\n{"ids":["1"]}\n```' },
  );
  const reply = await chat.ask('What do I have?');
  expect(reply?.assistantResponseState).toBe('completed');
  expect(reply?.content).toMatch(/^You have \*\*money\*\*, see\.\n(?:\\`){3}data/);
  expect(reply?.content.split('```')).toEqual([
    expect.any(String),
    expect.stringMatching(/^data:accounts\n/) as string,
    '',
  ]);

  model.script({ text: 'As I said.' });
  await chat.ask('Really?');
  const { body, headers } = model.heard.at(-1)!;
  expect(headers.authorization).toBe(`Bearer ${KEY}`);
  expect(body.messages.slice(1)).toEqual([
    { role: 'user', content: 'What do I have?' },
    { role: 'assistant', content: expect.stringMatching(/^You have(?!.*data:accounts)/s) as string },
    { role: 'user', content: 'Really?' },
  ]);
});

test('it hears of arguments that no tool has, and nothing of income where it asked for spending', async () => {
  const chat = await openChat(server, await server.createHousehold());
  model.script(
    { call: 'sumMoney', args: { kind: 'spending', category: 'Groceries' } },
    { call: 'sumMoney', args: { kind: 'spending' } },
    { text: 'Here you are', isCut: true },
  );
  expect((await chat.ask('What did I spend?'))?.content).toMatch(/^Here you are\n\n.*its end is missing/s);
  const [refused, told] =
    model.heard
      .at(-1)
      ?.body.messages.slice(-3)
      .filter(({ role }) => role === 'tool') ?? [];
  expect(refused?.content).toMatch(/no argument \\?"category\\?", only startDate, endDate, categories/);
  expect(JSON.parse(told?.content ?? '')).toMatchObject({ total: { spending: expect.any(Number) as number } });
  expect(told?.content).not.toMatch(/income|saved/);
});

test('after eight steps it has to answer', async () => {
  const chat = await openChat(server, home);
  const call = { call: 'listBalances', args: {} };
  model.heard.splice(0);
  model.script(...Array.from({ length: 7 }, () => call), { text: 'Enough.' });
  expect((await chat.ask('Look closely'))?.content).toMatch('Enough.');
  expect(model.heard.map(({ body }) => body.tool_choice)).toEqual([...Array<string>(7).fill('auto'), 'none']);
});

test('an answer without figures from the tools says so, has a maximum length, and the model hears of neither', async () => {
  const chat = await openChat(server, await server.createHousehold());
  model.script({ text: `<think>She may mean rent.</think>You have $5. ${'word '.repeat(3000)}`, thenWait: true });
  const reply = await chat.ask('What do I have?');
  await model.hasHungUp();
  expect(reply?.content.length).toBeLessThan(11_000);
  expect(reply?.content).toMatch(/^You have \$5\. word/);
  expect(reply?.content).toMatch(/its end is missing.*without looking at your accounts/s);

  model.script({ text: 'As I said.' });
  await chat.ask('Really?');
  expect(model.heard.at(-1)?.body.messages[2]?.content).toMatch(/^You have \$5\.[ word]*$/);
});

test('a stopped reply keeps its words, ends the request, and can be taken up again', async () => {
  const chat = await openChat(server, home);
  await askSlowly(chat, 'Tell me all');
  expect((await chat.send('And this?')).errors).toMatchObject([{ extensions: { code: 'TOO_MANY_REQUESTS' } }]);

  const { threadId } = chat;
  expect(await home.graphql('Common_CancelMessageThread', { threadId })).toEqual({
    cancelMessageThread: { success: true },
  });
  await server.runJobs();
  await model.hasHungUp();
  const { messages, ...thread } = await chat.read();
  expect(thread).toEqual({ subject: 'Tell me all', hasOutstandingAssistantRequests: false });
  expect(messages.at(-1)).toMatchObject({ assistantResponseState: 'cancelled', content: LONG });

  model.script({ text: 'All of it.' });
  expect(await chat.ask('Continue response')).toMatchObject({ content: 'All of it.' });
  expect(model.heard.at(-1)?.body.messages.slice(1)).toEqual([{ role: 'user', content: 'Tell me all' }]);
});

test.each([
  ['refuses', { status: 401, body: `{"error":{"message":"Wrong key: ${KEY}"}}` }],
  ['says nothing', { text: '' }],
  ['never ends its thoughts', { text: `<think>${'word '.repeat(25_000)}`, thenWait: true }],
])('a model that %s makes the reply fail, and neither log nor disk knows its key', async (_, move) => {
  const log = jest.spyOn(console, 'error').mockImplementation();
  const chat = await openChat(server, home);
  model.script(move);
  expect(await chat.ask('Hello?')).toMatchObject({ assistantResponseState: 'error' });
  expect(log).toHaveBeenCalledTimes(1);
  expect(log.mock.calls.flat().map(String).join()).toMatch(/The language model gave/);
  expect(log.mock.calls.flat().map(String).join()).not.toContain(KEY);
  expect(server.readDisk()).not.toContain(KEY);
  log.mockRestore();
});

test('the removal of a member ends the work for them, and they hear nothing more', async () => {
  const partner = await joinHousehold(server, home, 'partner@example.com');
  const chat = await openChat(server, partner);
  const { heard } = await listen(server.url(), partner.token, 'Mobile_OnMessageCreated', 'Mobile_OnMessageUpdated');
  await askSlowly(chat, 'Tell me all');
  heard.splice(0);
  await home.graphql('mutation ($id: ID!) { deleteUserFromHousehold(input: { userId: $id }) { deleted } }', {
    id: partner.id,
  });
  await server.runJobs();
  await model.hasHungUp();
  while (heard.length === 0) await new Promise(setImmediate);
  expect(heard).toEqual([4403]);
  expect(
    await home.scope.db.selectFrom('assistantThread').where('userId', '=', partner.id).selectAll().execute(),
  ).toEqual([]);
});

test('a restart leaves no reply outstanding, and the question can be asked again', async () => {
  const chat = await openChat(server, home);
  await askSlowly(chat, 'Tell me all');
  await server.restart();
  await server.runJobs();
  const member = createClient(server.url(), { deviceId: home.deviceId, token: home.user.token });
  const sameChat = chatOf(server, member, chat.threadId);
  const { messages, hasOutstandingAssistantRequests } = await sameChat.read();
  expect(hasOutstandingAssistantRequests).toBe(false);
  expect(messages.at(-1)).toMatchObject({ assistantResponseState: 'error', content: LONG });
  model.script({ text: 'Here you are.' });
  expect(await sameChat.ask('Tell me all')).toMatchObject({ content: 'Here you are.' });
});
