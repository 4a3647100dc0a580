import { delay } from 'es-toolkit';
import { jwtVerify } from 'jose';
import { TOTP } from 'otpauth';
import { MINUTE_MS } from '../frame/dates.ts';
import { listen } from '../testing/assistant.ts';
import type { Client } from '../testing/client.ts';
import { setUpTestServer } from '../testing/testServer.ts';
import type { UserRecord } from './userRecord.ts';

const server = setUpTestServer();

const NEW_PASSWORD = 'nosymbol123';

const isSignedIn = async (client: Client) => (await client.rest('GET', '/users/me/')).status === 200;
const canLogIn = async (username: string, password: string, device = server.newDevice()) =>
  (await device.rest('POST', '/auth/login/', { username, password })).status === 200;

async function askForReset(email: string) {
  await server.newDevice().rest('POST', '/auth/password/forgot/', { email });
  return server.lastMail(email)?.link?.split('/password/reset/')[1];
}

const reset = async (token?: string, device = server.newDevice(), new_password = NEW_PASSWORD) =>
  (await device.rest('POST', '/auth/password/reset/', { token, new_password })).status;

describe('a reset link', () => {
  test('works once, ends older tokens, and lets the device that opened it in without a code', async () => {
    const home = await server.createHousehold();
    await home.rest('PATCH', '/test/members', { email: home.email, passwordNeedsReset: true, asksForMailedCode: true });
    const device = server.newDevice();
    const token = await askForReset(home.email);

    expect(await reset(token, device, 'short1')).toBe(400);
    expect(await reset(token, device)).toBe(204);
    // The answer may have been lost.
    expect(await reset(token, device)).toBe(204);
    expect(
      server
        .services()
        .mailbox.list()
        .filter(({ to, subject }) => to === home.email && /changed/.test(subject)),
    ).toHaveLength(1);
    expect([await reset(token, device, 'another123'), await reset(token, device)]).toEqual([400, 400]);
    expect(await isSignedIn(home)).toBe(false);
    expect(await canLogIn(home.email, home.password, device)).toBe(false);
    expect(await canLogIn(home.email, NEW_PASSWORD, device)).toBe(true);
    expect(await canLogIn(home.email, NEW_PASSWORD, home)).toBe(false);
  });

  test("fails when replaced or expired, and the desktop link's token is none", async () => {
    const home = await server.createHousehold();
    const [older, newer] = [await askForReset(home.email), await askForReset(home.email)];
    const later = server.newDevice();
    await later.rest('POST', `/test/clock?deviceId=${later.deviceId}`, { advanceMs: 61 * MINUTE_MS });
    const desktop = await home.rest<{ token: string }>('POST', '/auth/magic-link/', {});
    expect([await reset(older), await reset(newer, later), await reset(desktop.body.token)]).toEqual([400, 400, 400]);
    expect(await reset(newer)).toBe(204);
  });

  test('asking for one never tells whether the account exists, and floods no mailbox', async () => {
    const { email } = await server.createHousehold();
    const ask = (address: string) => server.newDevice().rest('POST', '/auth/password/forgot/', { email: address });
    for (let count = 0; count < 7; count++) expect(await ask(email)).toEqual(await ask('nobody@example.com'));
    expect(server.services().mailbox.list(email)).toHaveLength(5);
  });
});

test.each(['change', 'reset'])('a %s of the password ends what a stolen token has opened', async (way) => {
  const home = await server.createHousehold();
  server.services().settings.supportStaff.push('support@example.com');
  const grant = `mutation {
    createHouseholdAccessGrant(input: { email: "advisor@example.com" }) { errors { message } }
    toggleSupportAccountAccess(isEnabled: true) { grant { id } }
  }`;
  await home.graphql(grant);
  const advisorLink = server.lastMail('advisor@example.com')?.link ?? '';
  const proveIdentity = async (member: Client) => (await member.graphql('Common_GetDecagonToken')).decagonToken;
  const stolen = await proveIdentity(home);
  const chatWith = (identity: object = {}) =>
    server.newDevice().rest('POST', '/support/chat', { ...identity, message: 'Where is my budget?' });
  expect([(await fetch(advisorLink)).status, (await chatWith(stolen)).status]).toEqual([200, 200]);

  const device = server.newDevice();
  if (way === 'reset') expect(await reset(await askForReset(home.email), device)).toBe(204);
  else {
    const passwords = { current_password: home.password, new_password: NEW_PASSWORD };
    expect((await home.rest('POST', '/auth/password/change/', passwords)).status).toBe(200);
  }
  expect([(await fetch(advisorLink)).status, (await chatWith(stolen)).status]).toEqual([410, 400]);

  const { body } = await (way === 'reset' ? device : home).rest<UserRecord>('POST', '/auth/login/', {
    username: home.email,
    password: NEW_PASSWORD,
  });
  const member = device.as({ token: body.token });
  const opened = '{ householdAccessGrants { id } me { activeSupportAccountAccessGrant { id } } }';
  expect(await member.graphql(opened)).toEqual({
    householdAccessGrants: [],
    me: { activeSupportAccountAccessGrant: null },
  });
  expect((await chatWith(await proveIdentity(member))).status).toBe(200);
});

describe('changing the password', () => {
  const change = (home: Client, current_password: string, confirm_password = NEW_PASSWORD) =>
    home.rest<UserRecord>('POST', '/auth/password/change/', {
      current_password,
      new_password: NEW_PASSWORD,
      confirm_password,
    });

  test('gives a new token, ends the older ones and any link, and is mailed to the member', async () => {
    const home = await server.createHousehold();
    const link = await askForReset(home.email);
    expect((await change(home, home.password, 'other')).body).toHaveProperty('confirm_password');
    const { token } = (await change(home, home.password)).body;
    expect([await isSignedIn(home), await isSignedIn(home.as({ token }))]).toEqual([false, true]);
    expect(await reset(link)).toBe(400);
    expect(server.lastMail(home.email)?.subject).toBe('Your password was changed');
  });

  test('a stolen token gets ten guesses at the current one', async () => {
    const home = await server.createHousehold();
    for (let count = 0; count < 10; count++) {
      expect(await change(home, 'guess')).toEqual({
        status: 400,
        body: { current_password: ['This password is incorrect.'] },
      });
    }
    expect((await change(home, home.password)).status).toBe(429);
  });
});

test('a new address needs the password, and the code that was mailed to that very address', async () => {
  const home = await server.createHousehold();
  const newEmail = 'moved@example.com';
  const post = async (step: string, body: object) => (await home.rest('POST', `/users/me/email/${step}`, body)).status;
  const link = await askForReset(home.email);
  expect(await post('', { new_email: newEmail, current_password: 'guess' })).toBe(400);
  const begin = async () => {
    const body = { new_email: newEmail, current_password: home.password };
    return (await home.as({ idempotencyKey: 'a' }).rest('POST', '/users/me/email/', body)).status;
  };
  expect([await begin(), await begin()]).toEqual([204, 204]);
  const mails = server.services().mailbox.list();
  expect(mails.filter(({ to }) => to === newEmail)).toHaveLength(1);
  const code = server.lastMail(newEmail)?.code;

  expect(await post('verify', { newEmail: 'victim@example.com', code })).toBe(400);
  expect(await post('verify', { newEmail, code })).toBe(204);
  // The answer may have been lost.
  expect(await post('verify', { newEmail, code })).toBe(204);
  expect(await post('verify', { newEmail, code: '12' })).toBe(400);
  expect([await canLogIn(home.email, home.password), await canLogIn(newEmail, home.password)]).toEqual([false, true]);
  expect(await reset(link)).toBe(400);
});

test("a new address and an authenticator are told to the member's other devices", async () => {
  const home = await server.createHousehold();
  const credentials = { username: home.email, password: home.password };
  const { token: other } = (await server.newDevice().rest<UserRecord>('POST', '/auth/login/', credentials)).body;
  const { heard } = await listen(server.url(), other, 'subscription { onHouseholdChanged { topics } }');
  const expectTold = async (count: number) => {
    for (let turn = 0; heard.length < count && turn < 1000; turn++) await delay(1);
    expect(heard.at(-1)).toEqual({ data: { onHouseholdChanged: { topics: ['household'] } } });
  };

  await home.rest('POST', '/users/me/email/', { new_email: 'told@example.com', current_password: home.password });
  const code = server.lastMail('told@example.com')?.code;
  await home.rest('POST', '/users/me/email/verify', { newEmail: 'told@example.com', code });
  await expectTold(1);

  const open = async (fields: object) => {
    const body = new URLSearchParams({ ...fields });
    return (await fetch(`${server.url()}/settings/security`, { method: 'POST', body })).text();
  };
  const page = await open({ email: 'told@example.com', password: home.password });
  const [, token = ''] = /name="token" value="(\w+)"/.exec(page) ?? [];
  const [, secret = ''] = /secret=(\w+)/.exec(page) ?? [];
  await open({ token, code: new TOTP({ secret }).generate() });
  await expectTold(2);
});

test('the desktop link works once and is noted', async () => {
  const home = await server.createHousehold();
  await home.rest('POST', '/auth/magic-link/', { sendEmail: true });
  const link = server.lastMail(home.email)?.link ?? '';
  expect([(await fetch(link)).status, (await fetch(link)).status]).toEqual([200, 410]);
  expect(await home.graphql('Common_UserDevicesUsage')).toMatchObject({
    me: { userDevicesUsage: { hasLoggedInOnDesktop: true } },
  });
});

test("the samples' owners and the named addresses are superusers, and the portal learns who comes", async () => {
  const [sample, plain, named] = [
    await server.createHousehold({ sample: true, transactions: 1, years: 0.1 }),
    await server.createHousehold(),
    await server.createHousehold(),
  ];
  expect(await plain.graphql('{ productBoardToken }')).toEqual({ productBoardToken: null });
  const featurePortalKey = 'a-key-that-only-both-know-0123456789';
  await server.restart({ superusers: [named.email], featurePortalKey });

  const logIn = async ({ email: username, password }: { email: string; password: string }) => {
    const device = server.newDevice();
    const { body } = await device.rest<UserRecord>('POST', '/auth/login/', { username, password });
    return { ...device.as({ token: body.token }), record: body };
  };
  const members = await Promise.all([sample, plain, named].map(logIn));
  expect(members.map(({ record }) => record.other_info.is_superuser)).toEqual([true, false, true]);
  const answers = await Promise.all(members.map(({ graphql }) => graphql('{ me { isSuperuser } }')));
  expect(answers.map(({ me }) => me?.isSuperuser)).toEqual([true, false, true]);

  const { productBoardToken } = await members[1]!.graphql<{ productBoardToken: string }>('{ productBoardToken }');
  const { payload } = await jwtVerify(productBoardToken, new TextEncoder().encode(featurePortalKey));
  expect(payload).toMatchObject({ sub: plain.user.external_id, email: plain.email });
});
