/*
 * Drives a running test server over its REST and GraphQL routes to pin down how accounts come into
 * being: by a mailed code, through a provider's token, and where a setting restricts who may begin
 * a household. Mails are read back from the server, and provider tokens are signed here with a key
 * pair whose public half is given to the server at startup. Tests share that one server, so they
 * take fresh addresses and devices, and those that change flags or settings have to put them back.
 */
import { generateKeyPairSync } from 'node:crypto';
import { SignJWT, type JWTPayload } from 'jose';
import type { Flag } from '../frame/feature.ts';
import { newId } from '../frame/ids.ts';
import { joinHousehold } from '../testing/joinHousehold.ts';
import { setUpTestServer } from '../testing/testServer.ts';
import type { UserRecord } from './userRecord.ts';

const PASSWORD = 'tide-pool-42';

/**
 * The P-256 curve is the one that ES256, named in the header of each token below, requires.
 */
const newKeys = () => generateKeyPairSync('ec', { namedCurve: 'P-256' });
const appleKeys = newKeys();

const server = setUpTestServer({
  env: {
    QUORVAN_APPLE_AUDIENCES: 'com.quorvan.app',
    QUORVAN_APPLE_KEYS: JSON.stringify({ keys: [appleKeys.publicKey.export({ format: 'jwk' })] }),
  },
});

const newAddress = () => `new.${newId()}@example.com`;

/**
 * In seconds, as the `exp` claim of a JWT counts them, not in milliseconds.
 */
const inAnHour = Math.floor(Date.now() / 1000) + 3600;

/**
 * The claims are spread last, so a test can replace any default. The subject is derived from the
 * address, so two tokens for one address stand for the same provider identity.
 */
const tokenFor = (email: string, claims: JWTPayload = {}, key = appleKeys.privateKey) =>
  new SignJWT({
    iss: 'https://appleid.apple.com',
    aud: 'com.quorvan.app',
    exp: inAnHour,
    sub: `apple ${email}`,
    email,
    email_verified: 'true',
    ...claims,
  })
    .setProtectedHeader({ alg: 'ES256' })
    .sign(key);

/**
 * Each call comes from a new device, so nothing that ties two calls together can come from the
 * device.
 */
const signIn = (body: object) => server.newDevice().rest<UserRecord>('POST', '/auth/providers/apple/', body);

describe('by e-mail', () => {
  // Starts a sign-up and reads the code from the mail. The empty step posts to the start route
  // itself, and the device is kept so that later steps can come from it or, on purpose, from
  // another.
  async function begin() {
    const device = server.newDevice();
    const email = newAddress();
    const post = (step: string, body = {}) =>
      device.rest<UserRecord>('POST', `/auth/signup/${step}`, { email, ...body });
    await post('');
    return { device, email, post, code: server.lastMail(email)?.code };
  }

  test('the code is used up by finishing, which signs the new owner in', async () => {
    const { device, email, post, code } = await begin();
    // Verifying leaves the code in place, because finishing checks the same code again and only
    // then discards it.
    expect((await post('verify', { code })).status).toBe(204);
    const { body: user } = await post('finish', { code, password: PASSWORD });
    expect(user).toMatchObject({ email, household_role: 'owner', has_completed_onboarding: false });
    expect(await device.as({ token: user.token }).graphql('Common_UserDevicesUsage')).toMatchObject({
      me: { userDevicesUsage: { hasSignedUpOnMobileApp: true } },
    });

    // The code and password are both right here, but the device is another one, so this doesn't
    // count as a repeat and the discarded code is refused.
    const stranger = server.newDevice();
    expect((await stranger.rest('POST', '/auth/signup/finish', { email, code, password: PASSWORD })).status).toBe(400);
    expect((await post('')).body).toEqual({ email: ['An account with this email already exists.'] });
    const logIn = await server.newDevice().rest('POST', '/auth/login/', { username: email, password: PASSWORD });
    expect(logIn.body).toMatchObject({ error_code: 'EMAIL_OTP_REQUIRED' });
  });

  test('whose answer was lost, the same device finishes again with the same code and password', async () => {
    const { device, email, post, code } = await begin();
    const finish = (password = PASSWORD) => post('finish', { code, password });
    // The awaits in the array run in order, so the second call leaves only once the first has been
    // answered.
    const [first, second] = [await finish(), await finish()];
    expect(second.body).toMatchObject({ id: first.body.id, email });
    expect(await device.as({ token: second.body.token }).graphql('{ me { email } }')).toEqual({ me: { email } });

    // The right password is refused too when it is sent along with wrong ones: without a granted
    // repeat, the code itself is checked, and the first finish has discarded it.
    const guesses = await Promise.all([finish('another-one-2'), finish('another-one-3'), finish()]);
    expect(guesses.map(({ status }) => status)).toEqual([400, 400, 400]);

    // Logging out also ends the chance to repeat. This takes a new sign-up, since the one above
    // can no longer be repeated anyway.
    const other = await begin();
    const { token } = (await other.post('finish', { code: other.code, password: PASSWORD })).body;
    await other.device.as({ token }).rest('POST', '/auth/logout/');
    expect((await other.post('finish', { code: other.code, password: PASSWORD })).status).toBe(400);
  });

  test('the same device may finish again before the first answer is there', async () => {
    const { post, code } = await begin();
    // Both requests are under way before either is answered. Equal ids show that the later one got
    // the account which the earlier one made.
    const [first, second] = await Promise.all([1, 2].map(() => post('finish', { code, password: PASSWORD })));
    expect(second?.body).toMatchObject({ id: first?.body.id });
  });

  test('no password, code or token reaches the disk', async () => {
    const { device, email, post, code } = await begin();
    const { token } = (await post('finish', { code, password: PASSWORD })).body;
    // This mails a link, whose last path segment joins the secrets looked for below. The sign-up
    // code was read before, as the last mail is now this one.
    await device.rest('POST', '/auth/password/forgot/', { email });
    const stored = server.readDisk();
    // Finding the address proves that the stored data is really being read. Otherwise the empty
    // result below would say nothing.
    expect(stored.includes(email)).toBe(true);
    // Six digits turn up in any file by chance, so the code is looked for where it would stand: after its address.
    const secrets = [PASSWORD, token, server.lastMail(email)?.link?.split('/').pop() ?? '', `${email}${code}`];
    expect(secrets.filter((secret) => stored.includes(secret))).toEqual([]);
  });

  // Each password breaks just the rule it is listed with: 127 letters and "-1" make 129
  // characters, one too many, and the euro sign doesn't count as a symbol.
  test.each([
    ['a-1', 'be at least 8 characters'],
    [`${'a'.repeat(127)}-1`, 'be at most 128 characters'],
    ['no-digits-here', 'contain at least 1 number'],
    ['symbol€less1', 'contain at least 1 symbol'],
  ])('the password %s must %s', async (password, rule) => {
    const { post, code } = await begin();
    expect((await post('finish', { code, password })).body).toEqual({ password: [`Password must ${rule}`] });
  });

  test('five wrong guesses, at either step, end a code, and the address can start again', async () => {
    const { email, post, code } = await begin();
    // Both steps draw on the same tries: three at verifying and two at finishing make five, after
    // which even the right code fails.
    for (const step of ['verify', 'verify', 'verify', 'finish', 'finish']) {
      expect(await post(step, { code: 'wrong', password: PASSWORD })).toMatchObject({
        status: 400,
        body: { detail: 'This code is incorrect or has expired.' },
      });
    }
    expect((await post('verify', { code })).status).toBe(400);
    await post('resend');
    expect((await post('verify', { code: server.lastMail(email)?.code })).status).toBe(204);
  });

  test('guesses are limited for all addresses together, or one of many would be right', async () => {
    const guess = async () => {
      const { post, code } = await begin();
      // Guards against the rare case that the mailed code is itself 000000, which would turn the
      // guess into a right one.
      const wrong = code === '000000' ? '111111' : '000000';
      for (let tries = 0; tries < 5; tries++) await post('verify', { code: wrong });
    };
    // Twenty addresses with five wrong guesses each make 100, exactly the hourly maximum. No
    // single address goes beyond its own five tries.
    await Promise.all(Array.from({ length: 20 }, guess));
    const { post, code } = await begin();
    // The shared count is looked at before the code, so even a right one gets 429. That costs the
    // code nothing: once the counts are deleted, it is accepted. The limit applies only while the
    // server has no mail settings.
    expect((await post('verify', { code })).status).toBe(429);
    expect((await post('finish', { code, password: PASSWORD })).status).toBe(429);
    await server.services().database.deleteFrom('attemptCount').execute();
    expect((await post('verify', { code })).status).toBe(204);
  });

  test('new codes are limited, so resending buys no endless guesses', async () => {
    const { post } = await begin();
    // The start has already sent one code, so these five are the second to the sixth, and the
    // seventh is refused.
    for (let count = 0; count < 5; count++) expect((await post('resend')).status).toBe(204);
    expect((await post('resend')).status).toBe(429);
  });

  test('the flag that blocks sign-ups is enforced, and gives its message', async () => {
    // The code is obtained while sign-ups are still open, so that finishing is the step the flag
    // has to stop.
    const { device, post, code } = await begin();
    expect((await device.rest('GET', '/signup-blocking-message/')).body).toBeNull();
    const flag = { name: 'block-signups-with-message', treatment: 'on', config: { title: 'Back soon' } };
    // The flag is set for this device alone, which leaves sign-ups open for the other tests.
    await device.rest('POST', `/test/flags?deviceId=${device.deviceId}`, flag);
    expect((await device.rest('GET', '/signup-blocking-message/')).body).toEqual(flag.config);
    expect((await post('finish', { code, password: PASSWORD })).status).toBe(400);
  });
});

describe('through a provider', () => {
  test('a newcomer confirms first, and keeps the name that came only with the first call', async () => {
    const email = newAddress();
    const idToken = await tokenFor(email);
    expect((await signIn({ idToken, user: { name: 'Robin Lee' } })).body).toEqual({
      email,
      exists: false,
      is_new: false,
    });
    // No name is sent this time. It has to come from what the server kept for this provider and
    // subject after the unconfirmed call.
    const { body: user } = await signIn({ idToken, skipConfirmation: true });
    expect(user).toMatchObject({ name: 'Robin Lee', is_new: true });
    expect((await signIn({ idToken })).body).toMatchObject({ id: user.id, exists: true, is_new: false });
  });

  test('creating a first password ends no token', async () => {
    const email = newAddress();
    const { token } = (await signIn({ idToken: await tokenFor(email), skipConfirmation: true })).body;
    const member = server.newDevice().as({ token });
    expect((await member.rest('POST', '/auth/password/forgot/', { email })).body).toEqual({
      available_external_providers: ['apple'],
    });

    await member.rest('POST', '/auth/password/create/');
    // The link carries the token behind this path, and the reset route wants the token alone.
    const link = server.lastMail(email)?.link?.split('/password/create/')[1];
    await member.rest('POST', '/auth/password/reset/', { token: link, new_password: PASSWORD });
    // Still uses the token from before the password was set, which is what shows that it survived.
    expect(await member.graphql('{ me { hasPassword } }')).toEqual({ me: { hasPassword: true } });
  });

  test.each<[string, (email: string) => Promise<string> | string]>([
    ['signed by another key', (email) => tokenFor(email, {}, newKeys().privateKey)],
    ['from another issuer', (email) => tokenFor(email, { iss: 'https://evil.example' })],
    ['for another app', (email) => tokenFor(email, { aud: 'com.other.app' })],
    ['that has expired', (email) => tokenFor(email, { exp: inAnHour - 7200 })],
    ['with an unverified address', (email) => tokenFor(email, { email_verified: false })],
    ['of the stand-in, which is off', (email) => `stand-in:${email}`],
  ])('a token %s opens no account', async (_, forge) => {
    // The account exists beforehand, so each forged token aims at a real member. The proper token
    // for the same address is accepted afterwards, which pins the refusal on the one altered
    // detail.
    const { email } = await server.createHousehold();
    expect((await signIn({ idToken: await forge(email) })).status).toBe(400);
    expect((await signIn({ idToken: await tokenFor(email) })).status).toBe(200);
  });

  test('a provider is no way round an authenticator', async () => {
    const home = await server.createHousehold();
    await home.rest('POST', '/test/authenticators', { email: home.email });
    expect((await signIn({ idToken: await tokenFor(home.email) })).status).toBe(400);
  });
});

describe('where only some may begin a household', () => {
  const friend = newAddress();
  // Matches by the setting's name, which the flag's own refusal doesn't contain, so the two
  // reasons can be told apart.
  const NOT_ADDED = { detail: expect.stringContaining('QUORVAN_SIGN_UPS') };
  const start = (email: string) => server.newDevice().rest('POST', '/auth/signup/', { email });
  const askFlag = async (name = 'block-signups-with-message') => {
    const { body } = await server.newDevice().rest<{ flags: Record<string, Flag> }>('GET', '/flags/sdk/api');
    return body.flags[name]?.treatment;
  };
  // Writes the flag for everyone, replacing the row if there is one, so a test can switch it back
  // and forth.
  const setFlag = (treatment: string) =>
    server.services().inTransaction((db) => {
      const row = { audience: 'everyone', name: 'block-signups-with-message', treatment, config: null };
      return db
        .insertInto('flag')
        .values(row)
        .onConflict((conflict) => conflict.doUpdateSet(row))
        .execute();
    });
  beforeEach(() => server.restart({ signUps: [friend] }));
  afterAll(() => server.restart({ signUps: undefined }));

  test('a stranger gets no code and no household, also through a provider', async () => {
    const email = newAddress();
    expect(await start(email)).toMatchObject({ status: 400, body: NOT_ADDED });
    expect(server.lastMail(email)).toBeUndefined();
    // Both the question whether to confirm and the confirmed call must be refused, or a stranger
    // would be asked to confirm in vain.
    for (const skipConfirmation of [false, true]) {
      expect(await signIn({ idToken: await tokenFor(email), skipConfirmation })).toMatchObject({ body: NOT_ADDED });
    }
    expect((await signIn({ idToken: await tokenFor(friend), skipConfirmation: true })).body).toMatchObject({
      is_new: true,
    });
  });

  // Joining begins no household, so an invited address needn't be in the setting.
  test('whoever is invited joins, and members sign in as before', async () => {
    const home = await server.createHousehold();
    const email = newAddress();
    const partner = await joinHousehold(server, home, email);
    expect(await partner.graphql('{ myHousehold { id } }')).toEqual({ myHousehold: { id: home.householdId } });
    expect((await signIn({ idToken: await tokenFor(email) })).body).toMatchObject({ exists: true });
  });

  test('a code from before no longer counts, and the flag closes sign-ups but never opens them', async () => {
    const email = newAddress();
    // The limit is lifted only to get a code for an address that isn't listed. The same code is
    // then tried under the limit.
    await server.restart({ signUps: undefined });
    await start(email);
    const code = server.lastMail(email)?.code;
    expect([await askFlag(), await askFlag('limit-signups')]).toEqual(['off', 'off']);

    // An empty list admits nobody, unlike an undefined one, which sets no limit. The blocking flag
    // then reads "on" even though "off" is stored.
    await server.restart({ signUps: [] });
    await setFlag('off');
    expect(await askFlag()).toBe('on');
    expect((await server.newDevice().rest('GET', '/signup-blocking-message/')).body).toMatchObject({
      message: expect.stringContaining('QUORVAN_SIGN_UPS'),
    });
    const finish = await server.newDevice().rest('POST', '/auth/signup/finish', { email, code, password: PASSWORD });
    expect(finish).toMatchObject({ status: 400, body: NOT_ADDED });

    // With at least one address listed, the app is told of a limit instead of a full stop, so the
    // two flags swap.
    await server.restart({ signUps: [friend] });
    expect([await askFlag(), await askFlag('limit-signups')]).toEqual(['off', 'on']);
    await setFlag('on');
    // The flag is checked before the address is looked up, so a listed friend gets this message
    // whether or not they already have an account.
    expect((await start(friend)).body).toMatchObject({ detail: expect.stringContaining('check back soon') });
    // The row applies to everyone, so leaving it on would close sign-ups for whatever runs next.
    await setFlag('off');
  });
});

test('the app is told of no stand-ins unless a setting turns them on', async () => {
  expect((await server.newDevice().rest('GET', '/auth/stand-ins/')).body).toEqual({ enabled: false });
});
