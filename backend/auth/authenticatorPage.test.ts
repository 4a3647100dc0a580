import { TOTP } from 'otpauth';
import { setUpTestServer, type TestHousehold } from '../testing/testServer.ts';

const server = setUpTestServer();

type Account = Pick<TestHousehold, 'email' | 'password'>;

async function submit(fields: Record<string, string>) {
  const response = await fetch(`${server.url()}/settings/security`, {
    method: 'POST',
    body: new URLSearchParams(fields),
  });
  const html = await response.text();
  return {
    status: response.status,
    title: /<h1>(.*?)<\/h1>/.exec(html)?.[1],
    token: /name="token" value="(\w+)"/.exec(html)?.[1] ?? '',
    secret: /secret=(\w+)/.exec(html)?.[1] ?? '',
    recoveryCodes: [...html.matchAll(/<li>(.*?)<\/li>/g)].map(([, code = '']) => code),
  };
}

const open = ({ email, password }: Account) => submit({ email, password });

/** A code of this step and, since none is taken twice, one of the next. */
const codesOf = (secret: string) =>
  [0, 30_000].map((ms) => new TOTP({ secret }).generate({ timestamp: Date.now() + ms })) as [string, string];

async function resultOf({ email, password }: Account, proof: object = {}) {
  const { body } = await server.newDevice().rest('POST', '/auth/login/', { username: email, password, ...proof });
  return body.token ? 'in' : body.error_code;
}

test('the authenticator is on from its first code until a code turns it off', async () => {
  const home = await server.createHousehold();
  const setUp = await open(home);
  expect(setUp.title).toBe('Set up your authenticator app');
  const wrong = await submit({ token: setUp.token, code: '12' });
  expect(wrong).toMatchObject({ status: 400, secret: setUp.secret });
  expect(await resultOf(home)).toBe('in');
  // A used token leads back to the start.
  const [code, nextCode] = codesOf(setUp.secret);
  expect((await submit({ token: setUp.token, code })).title).toBe('Multi-factor authentication');

  const on = await submit({ token: wrong.token, code });
  expect([on.title, on.recoveryCodes.length]).toEqual(['Multi-factor authentication is on', 8]);
  expect(server.lastMail(home.email)?.subject).toMatch('turned on');
  expect(await resultOf(home)).toBe('MFA_REQUIRED');
  expect(await resultOf(home, { totp: nextCode })).toBe('in');
  expect(await home.graphql('{ me { hasMfaOn } }')).toEqual({ me: { hasMfaOn: true } });

  const off = await open(home);
  expect(off).toMatchObject({ title: 'Turn off your authenticator app', secret: '' });
  const refused = await submit({ token: off.token, code: '000000' });
  expect(refused.status).toBe(400);
  const [recoveryCode = ''] = on.recoveryCodes;
  expect((await submit({ token: refused.token, code: recoveryCode })).title).toMatch('is off');
  expect(await resultOf(home)).toBe('in');
});

test('a password alone sets nothing up where a new device needs a mailed code', async () => {
  const home = await server.createHousehold();
  await home.rest('PATCH', '/test/members', { email: home.email, asksForMailedCode: true });
  const { title, token, secret } = await open(home);
  expect([title, secret]).toEqual(['Check your email', '']);
  const next = await submit({ token, code: server.lastMail(home.email)?.code ?? '' });
  expect(next.secret).not.toBe('');
});

test('tries at the password are limited as they are at the sign-in', async () => {
  const { email, password } = await server.createHousehold();
  for (let count = 0; count < 5; count++) expect((await open({ email, password: 'guess' })).status).toBe(400);
  expect((await open({ email, password })).title).toBe('Multi-factor authentication');
});

test('Apple and Google are disconnected with the password and a code, and the email can then be changed', async () => {
  const home = await server.createHousehold();
  const link = (provider: 'apple' | 'google') =>
    home.scope.db
      .insertInto('providerIdentity')
      .values({ provider, subject: home.email, userId: home.user.id })
      .execute();
  const connected = async () => (await home.graphql('{ me { externalAuthProviderNames } }')).me;
  await link('apple');
  await link('google');
  await home.rest('PATCH', '/test/members', { email: home.email, asksForMailedCode: true });

  const ask = await submit({ email: home.email, password: home.password, task: 'disconnect' });
  expect(ask.title).toBe('Disconnect Apple and Google');
  const wrong = await submit({ task: 'disconnect', token: ask.token, code: '000000' });
  expect([wrong.status, await connected()]).toEqual([400, { externalAuthProviderNames: ['apple', 'google'] }]);

  const code = server.lastMail(home.email)?.code ?? '';
  expect((await submit({ task: 'disconnect', token: wrong.token, code })).title).toBe('Disconnected');
  expect(await connected()).toEqual({ externalAuthProviderNames: [] });
  expect(server.lastMail(home.email)?.subject).toMatch('with your password only');
  // The token has no second use, and there is nothing left to disconnect.
  expect((await submit({ task: 'disconnect', token: wrong.token, code })).status).toBe(400);
  expect((await submit({ email: home.email, password: home.password, task: 'disconnect' })).title).toBe(
    'Nothing to disconnect',
  );
});
