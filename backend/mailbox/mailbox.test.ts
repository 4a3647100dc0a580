/*
 * Checks who may read the mailbox, with real requests to a test server. The first group gives the
 * server a public address, so that a key is needed, and follows that key from the address into the
 * cookie. The second runs with the default settings and checks that pages of other origins get no
 * leave to read the mails.
 */
import { setUpTestServer } from '../testing/testServer.ts';

describe('where others can reach the server', () => {
  const server = setUpTestServer({
    env: { QUORVAN_PUBLIC_URL: 'https://money.example.com', QUORVAN_SAMPLE_PASSWORD: 'ours-4-now' },
  });
  const open = (path: string, headers?: Record<string, string>) => fetch(server.url() + path, { headers });

  test('the mailbox and the test controls need the key, which the mailbox keeps for itself', async () => {
    // The code is easy to spot, so the refusals below can prove that no part of the mail slipped
    // into their text.
    server.services().mailbox.deliver({ to: 'alex@example.com', subject: 'Your code', text: '', code: '123456' });
    const key = `key=${server.services().machineKey}`;

    for (const path of ['/mailbox', '/mailbox?key=guess', '/test/mails']) {
      const answer = await open(path);
      expect(answer.status).toBe(404);
      expect(await answer.text()).not.toContain('123456');
    }
    // Even the right key doesn't help a request that carries `x-forwarded-for`, the header by
    // which a proxy names its client.
    expect((await open(`/mailbox?${key}`, { 'x-forwarded-for': '203.0.113.9' })).status).toBe(404);
    expect((await open(`/test/mails?${key}`)).status).toBe(200);

    const opened = await open(`/mailbox?${key}`);
    const text = await opened.text();
    expect(text).toContain('123456');
    // The key must not stand in the page's text; it travels in the cookie alone.
    expect(text).not.toContain(server.services().machineKey);
    // The first piece is the cookie itself, as `name=value`, and the rest are its attributes.
    // Their order matters to `toEqual`.
    const [cookie = '', ...attributes] = opened.headers.get('set-cookie')?.split('; ') ?? [];
    expect(attributes).toEqual(['Path=/mailbox', 'HttpOnly', 'SameSite=Strict']);
    // The cookie alone now opens the page, also when it comes after another one.
    expect((await open('/mailbox', { cookie: `other=1; ${cookie}` })).status).toBe(200);
  });
});

describe('on one machine', () => {
  const server = setUpTestServer();

  test('the app learns where mails arrive, and no other origin may read them there', async () => {
    const { body } = await server.newDevice().rest<{ mailbox: string }>('GET', '/mail-service/');
    const origin = 'http://localhost:8081';
    // The first row is the control: it shows that this origin is normally allowed, so the nulls
    // below mean something. The third asks for `//mailbox/`, a variant spelling that must not get
    // round the rule.
    for (const [path, method, allowed] of [
      ['/flags/sdk/api', 'GET', origin],
      [body.mailbox, 'GET', null],
      [`/${body.mailbox}/`, 'GET', null],
      [body.mailbox, 'OPTIONS', null],
    ] as const) {
      // Node's `fetch` doesn't enforce the origin rules as a browser does, so the test reads the
      // header itself. It is null when absent.
      const answer = await fetch(server.url() + path, { method, headers: { origin } });
      expect([answer.ok, answer.headers.get('access-control-allow-origin')]).toEqual([true, allowed]);
    }
  });
});
