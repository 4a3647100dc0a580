import { setUpTestServer } from '../testing/testServer.ts';

const server = setUpTestServer();

test('feedback on goals reaches the mailbox, as text', async () => {
  const address = `${server.url()}/about/goals-feedback`;
  const send = (feedback: string) => fetch(address, { method: 'POST', body: new URLSearchParams({ feedback }) });
  expect(await (await fetch(address)).text()).toContain('<textarea');
  expect((await send(' ')).status).toBe(400);
  expect((await send('More <b>colors</b>, please')).status).toBe(200);
  expect(server.lastMail('feedback@localhost')).toMatchObject({ text: 'More <b>colors</b>, please' });
});
