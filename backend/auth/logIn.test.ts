/*
 * Checks everything that can stand between a password and a session: limits on guessing, bot
 * checks, blocks, mailed codes and authenticator codes, and also what support may do while acting
 * as a member. `attempt` sends one log-in from a given client and reduces the answer to a word, a
 * code or a status. The client matters as much as the password: a household's own client is a
 * known device, while `server.newDevice()` is a stranger. Failures are counted by address across
 * devices, so the order and number of attempts within a test are part of what it checks.
 */
import { TOTP } from 'otpauth';
import { DAY_MS, MINUTE_MS } from '../frame/dates.ts';
import type { Client } from '../testing/client.ts';
import { setUpTestServer, type TestHousehold } from '../testing/testServer.ts';
import { updateSignIn } from './signIns.ts';
import type { UserRecord } from './userRecord.ts';

const server = setUpTestServer();

/**
 * Just the two fields, so that a plain object can stand for an address without an account.
 */
type Account = Pick<TestHousehold, 'email' | 'password'>;

/** One attempt's outcome in a word. A wrong password or code must be 400 with a `detail`. */
async function attempt(device: Client, { email, password }: Account, proof: object = {}) {
  type Answer = { token?: string; error_code?: string; detail?: string };
  // The proof travels in the same request as the password, since no log-in is half done on the
  // server between two requests.
  const { status, body } = await device.rest<Answer>('POST', '/auth/login/', { username: email, password, ...proof });
  if (status === 200 && body.token) return 'in';
  // A 400 with an error code, or without a detail, falls through and comes back as the bare
  // number, so it can't pass for "wrong".
  if (status === 400 && body.detail && !body.error_code) return 'wrong';
  return status === 403 ? body.error_code : status;
}

/**
 * Returns the household's own client, whose device is known. To be asked for a mailed code, a test
 * has to log in from a new device.
 */
async function memberWith(changes: object) {
  const home = await server.createHousehold();
  await home.rest('PATCH', '/test/members', { email: home.email, ...changes });
  return home;
}

async function passBotCheck(device: Client) {
  const { id, question } = (await device.rest<{ id: string; question: string }>('GET', '/auth/bot-check/')).body;
  // Adds up the numbers in the question: one that holds 12 and 7 is answered with 19.
  const answer = (question.match(/\d+/g) ?? []).reduce((sum, term) => sum + Number(term), 0);
  // The body has the token under the name that the log-in expects, so it can be passed to
  // `attempt` as the proof.
  return (await device.rest<{ captcha_token: string }>('POST', '/auth/bot-check/', { id, answer })).body;
}

/**
 * Takes a proof as well, to show that a right code or a passed bot check doesn't make up for a
 * wrong password.
 */
const guess = (device: Client, { email }: Account, proof?: object) =>
  attempt(device, { email, password: 'guess' }, proof);
/**
 * Sent from a separate device, with the one whose clock moves named in the query, so the client
 * under test makes no request of its own.
 */
const advance = (device: Client, advanceMs: number) =>
  server.newDevice().rest('POST', `/test/clock?deviceId=${device.deviceId}`, { advanceMs });
/**
 * Reads the latest mail at the moment of the call, so calling it again after a new mail gives the
 * new code.
 */
const mailedCode = ({ email }: Account) => ({ email_otp: server.lastMail(email)?.code });

describe('by password', () => {
  test('gives a token that lasts until the log-out', async () => {
    const { email, password } = await server.createHousehold();
    const device = server.newDevice();
    // The space and the capitals check that `CREDENTIALS` trims the address and puts it in lower
    // case before the search.
    const { body } = await device.rest<UserRecord>('POST', '/auth/login/', {
      username: ` ${email.toUpperCase()}`,
      password,
    });
    const member = device.as({ token: body.token });
    expect((await member.rest('GET', '/users/me/')).body).toEqual(body);
    await member.rest('POST', '/auth/logout/');
    expect((await member.rest('GET', '/users/me/')).status).toBe(401);
    // Unlike the request above, this one is answered with 204 even though the token has ended.
    expect((await member.rest('POST', '/users/me/app-loaded/')).status).toBe(204);
  });

  test('a token expires when the app has not been started for 90 days', async () => {
    const home = await server.createHousehold();
    // The start on day 80 begins a new 90 days, so day 160 is still fine and day 171, 91 days
    // after the start, is not. The request on day 160 doesn't count as a start, or the last one
    // would succeed.
    await advance(home, 80 * DAY_MS);
    await home.rest('POST', '/users/me/app-loaded/');
    await advance(home, 80 * DAY_MS);
    expect((await home.rest('GET', '/users/me/')).status).toBe(200);
    await advance(home, 11 * DAY_MS);
    expect((await home.rest('GET', '/users/me/')).status).toBe(401);
  });

  test('an unknown address and a wrong password get one and the same answer', async () => {
    const { email } = await server.createHousehold();
    const logIn = (username: string) =>
      server.newDevice().rest('POST', '/auth/login/', { username, password: 'guess' });
    // Compares the whole answers, status and body, so any difference that gave away an account
    // would fail here.
    expect(await logIn(email)).toEqual(await logIn('nobody@example.com'));
  });

  // The first two rows also set the flag of the row after them, which fixes the order of the
  // checks in `enter`: blocked, then reset, then mailed code.
  test.each([
    [{ isBlocked: true, passwordNeedsReset: true }, 'SUSPICIOUS_HOUSEHOLD_BLOCKED'],
    [{ passwordNeedsReset: true, asksForMailedCode: true }, 'PASSWORD_NEEDS_RESET'],
    [{ asksForMailedCode: true }, 'EMAIL_OTP_REQUIRED'],
  ])('%j is told as %s, but only with the right password', async (changes, result) => {
    const home = await memberWith(changes);
    // A wrong password must not reveal the flag, so the guess comes first and has to look like any
    // other.
    expect(await guess(server.newDevice(), home)).toBe('wrong');
    expect(await attempt(server.newDevice(), home)).toBe(result);
  });

  test('"Act-As-User" counts for support while the member lets it in, and otherwise nothing is done at all', async () => {
    const target = await server.createHousehold();
    const [stranger, support] = [await server.createHousehold(), await server.createHousehold()];
    const { supportStaff } = server.services().settings;
    const isNamed = async (home: TestHousehold, name: string) =>
      (await home.graphql<{ myHousehold: { name: string } }>('{ myHousehold { name } }')).myHousehold.name === name;
    // Gives each write a name that was never used before, so that finding it in a household proves
    // which write put it there.
    let count = 0;
    /** Whose household a write goes to. */
    const whoIs = async (home: TestHousehold) => {
      const name = `Name ${++count}`;
      const acting = home.as({ actAsUserId: target.user.id });
      const { errors } = await acting.send('Common_UpdateMyHousehold', { input: { name } });
      // The sender's own household is looked at first, because a refused header must not turn the
      // write into one of their own. An unexpected error is returned as it is, so the failing test
      // shows it.
      if (await isNamed(home, name)) return 'themselves';
      if (await isNamed(target, name)) return 'the member';
      return errors?.[0]?.extensions?.code === 'ACT_AS_USER_REFUSED' ? 'nobody' : errors;
    };
    const letIn = (isEnabled: boolean) => target.graphql('Mobile_ToggleSupportAccountAccess', { isEnabled });

    // No support staff is listed yet, so access can't be given at all.
    await expect(letIn(true)).rejects.toThrow('nobody can look into');
    supportStaff.push(support.email);
    // Being on the list isn't enough: the member's attempt above failed, so there is no access
    // yet.
    expect(await whoIs(support)).toBe('nobody');
    await letIn(true);
    // The stranger comes while access is given, which shows that it holds for listed staff and not
    // for everybody.
    expect([await whoIs(support), await whoIs(stranger)]).toEqual(['the member', 'nobody']);

    // Access ends by itself after seven days, with nobody switching it off.
    target.advanceClock(7 * DAY_MS);
    expect(await whoIs(support)).toBe('nobody');
    await letIn(true);
    expect(await whoIs(support)).toBe('the member');
    await letIn(false);
    expect(await whoIs(support)).toBe('nobody');
    const acting = support.as({ actAsUserId: target.user.id });
    // REST refuses the header too, and doesn't fall back to changing the support member's own
    // profile.
    expect((await acting.rest('PATCH', '/users/me/', { name: 'By support' })).status).toBe(400);
    expect(await target.graphql('{ me { activeSupportAccountAccessGrant { id } } }')).toEqual({
      me: { activeSupportAccountAccessGrant: null },
    });
    // Logging out still works with a refused header, so a client that keeps sending it isn't
    // stuck.
    expect((await acting.rest('POST', '/auth/logout/')).status).toBe(204);
  });

  test('whoever acts as a member opens nothing that would outlast it', async () => {
    const [target, support] = [await server.createHousehold(), await server.createHousehold()];
    server.services().settings.supportStaff.push(support.email);
    // Acting as this member is allowed from here on, so the refusals below are about the actions
    // themselves.
    await target.graphql('Mobile_ToggleSupportAccountAccess', { isEnabled: true });
    const acting = support.as({ actAsUserId: target.user.id });
    const create = (mutation: string) => acting.send(`mutation { ${mutation} { errors { message } } }`);
    const answers = [
      await acting.rest('POST', '/auth/magic-link/', {}),
      await acting.send('Mobile_ToggleSupportAccountAccess', { isEnabled: true }),
      await acting.send('Common_GetDecagonToken'),
      await acting.send('Common_DeleteHousehold', { input: { householdId: target.householdId } }),
      await create('inviteUserToHousehold(input: { email: "back.door@example.com" })'),
      await create('createHouseholdAccessGrant(input: { email: "advisor@example.com" })'),
      await create('createTrustedReceiptSender(email: "back.door@example.com")'),
    ];
    // The refusals come as a REST body, as GraphQL errors or inside a payload, so each answer is
    // searched as text. Comparing lists shows by position which action was let through.
    expect(answers.map((answer) => JSON.stringify(answer).includes('while acting as another member'))).toEqual(
      answers.map(() => true),
    );
  });
});

describe('guessing passwords', () => {
  test('gets five tries, however many are sent at once, for any address', async () => {
    for (const account of [await server.createHousehold(), { email: 'ghost@example.com', password: '' }]) {
      // Sent together to show that `admit` counts a try before the slow password check. Were it
      // counted afterwards, all eight could be checked. The new devices show that the count goes
      // by address.
      const results = await Promise.all(Array.from({ length: 8 }, () => guess(server.newDevice(), account)));
      // Sorting makes the order of arrival irrelevant. Capitals sort before small letters, so the
      // three refusals come first.
      expect(results.sort()).toEqual([...Array(3).fill('CAPTCHA_REQUIRED'), ...Array(5).fill('wrong')]);
    }
  });

  test('a passed bot check works once, and holds on its device for the attempt that brings a code', async () => {
    const home = await memberWith({ asksForMailedCode: true });
    const [device, other] = [server.newDevice(), server.newDevice()];
    // Brings the count to five, the number from which `admit` asks for a bot check.
    for (let count = 0; count < 5; count++) await guess(device, home);

    const { id } = (await device.rest<{ id: string }>('GET', '/auth/bot-check/')).body;
    // The id of a check that nobody has answered isn't a token.
    expect(await attempt(device, home, { captcha_token: id })).toBe('CAPTCHA_REQUIRED');
    const proof = await passBotCheck(device);
    // The right password takes its own count back, which leaves five failures, so the next
    // attempts still need a bot check.
    expect(await attempt(device, home, proof)).toBe('EMAIL_OTP_REQUIRED');
    // The token has been redeemed, and the tries that it bought belong to the first device.
    expect(await attempt(other, home, proof)).toBe('CAPTCHA_REQUIRED');
    // Carries no token: this is the second of the four tries that the passed check allows on this
    // device.
    expect(await attempt(device, home, mailedCode(home))).toBe('in');
  });

  test("a script that passes every check is stopped too, while the member's own device still gets in", async () => {
    const home = await server.createHousehold();
    const script = server.newDevice();
    // A new check each time gets past the bot check, so the failures go on to thirty, the limit
    // for unknown devices.
    for (let count = 0; count < 30; count++) await guess(script, home, await passBotCheck(script));
    // Even the right password is refused now, before it is looked at. The known device in the next
    // line is exempt from this limit, though it still needs a bot check.
    expect(await attempt(script, home, await passBotCheck(script))).toBe(429);
    expect(await attempt(home, home, await passBotCheck(home))).toBe('in');
  });
});

describe('on a new device', () => {
  test('the mailed code works once and makes the device known', async () => {
    const home = await memberWith({ asksForMailedCode: true });
    const device = server.newDevice();
    // The first attempt is there to make the server send the code.
    await attempt(device, home);
    const code = mailedCode(home);
    // A wrong code doesn't use up the right one, which works in the next line.
    expect(await attempt(device, home, { email_otp: 'abcdef' })).toBe('wrong');
    expect(await attempt(device, home, code)).toBe('in');
    expect(await attempt(device, home)).toBe('in');
    // The code was discarded when it worked, so another device isn't told "wrong" but is asked for
    // a fresh one.
    expect(await attempt(server.newDevice(), home, code)).toBe('EMAIL_OTP_REQUIRED');
  });

  test('an expired code brings a new one', async () => {
    const home = await memberWith({ asksForMailedCode: true });
    const device = server.newDevice();
    await attempt(device, home);
    await advance(device, 31 * MINUTE_MS);
    // An expired code counts as gone, so this attempt itself sends the next one, which the last
    // line then reads from the mail.
    expect(await attempt(device, home, mailedCode(home))).toBe('EMAIL_OTP_REQUIRED');
    expect(await attempt(device, home, mailedCode(home))).toBe('in');
  });
});

describe('with an authenticator', () => {
  async function memberWithAuthenticator() {
    const home = await server.createHousehold();
    type Authenticator = { secret: string; recoveryCodes: string[] };
    const { body } = await home.rest<Authenticator>('POST', '/test/authenticators', { email: home.email });
    // Works out codes from the secret as an authenticator app would. A code lasts for 30 seconds
    // by default, so an offset of five minutes back is ten steps old.
    const codeAt = (offsetMs = 0) => ({
      totp: new TOTP({ secret: body.secret }).generate({ timestamp: Date.now() + offsetMs }),
    });
    return { home, codeAt, ...body };
  }

  test('even a known device needs a current code, which works again only where it has just let the member in', async () => {
    const { home, codeAt } = await memberWithAuthenticator();
    expect(await attempt(home, home)).toBe('MFA_REQUIRED');
    expect(await attempt(home, home, codeAt(-5 * MINUTE_MS))).toBe('wrong');
    const code = codeAt();
    expect(await attempt(home, home, code)).toBe('in');
    // On another device the code counts as used, though it is still current.
    expect(await attempt(server.newDevice(), home, code)).toBe('wrong');
    // The answer may have been lost.
    expect(await attempt(home, home, code)).toBe('in');
    // The repeat spares only the code, never the password.
    expect(await guess(home, home, code)).toBe('wrong');

    await home.rest('POST', '/auth/logout/');
    // Logging out ends the repeat, so the same code no longer works on this device either.
    expect(await attempt(home, home, code)).toBe('wrong');
  });

  test('each recovery code works once', async () => {
    const { home, recoveryCodes } = await memberWithAuthenticator();
    const [first = '', second] = recoveryCodes;
    // Recovery codes are accepted in capitals too.
    expect(await attempt(home, home, { recovery_code: first.toUpperCase() })).toBe('in');
    // Tried on a new device, because the first one may repeat a code that has just let it in.
    expect(await attempt(server.newDevice(), home, { recovery_code: first })).toBe('wrong');
    expect(await attempt(home, home, { recovery_code: second })).toBe('in');
  });

  test('the secret never stays on the disk in the clear, and works after a restart', async () => {
    const [fresh, older] = [await memberWithAuthenticator(), await memberWithAuthenticator()];
    expect(server.readDisk().includes(fresh.secret)).toBe(false);
    // Puts the bare secret into the row. After the restart it must be gone from the disk, while
    // its codes still work.
    await updateSignIn(older.home.scope.db, older.home.user.id, { totpSecret: older.secret });

    await server.restart();
    expect(server.readDisk().includes(older.secret)).toBe(false);
    for (const { home, codeAt } of [fresh, older]) expect(await attempt(server.newDevice(), home, codeAt())).toBe('in');
  });

  test('under another key only a recovery code lets the member in', async () => {
    const { home, codeAt, recoveryCodes } = await memberWithAuthenticator();
    // The stored secret can't be used under a different key, so even a right code counts as wrong.
    // Recovery codes don't depend on the key.
    await server.restart({ secretKey: 'ab'.repeat(32) });
    const device = server.newDevice();
    // A secret that can't be read doesn't switch the authenticator off: a code is still asked for.
    expect(await attempt(device, home)).toBe('MFA_REQUIRED');
    expect(await attempt(device, home, codeAt())).toBe('wrong');
    expect(await attempt(device, home, { recovery_code: recoveryCodes[0] })).toBe('in');
  });

  test('ten wrong codes end the guessing, bot checks or not', async () => {
    const { home, codeAt } = await memberWithAuthenticator();
    // The password is right each time, so these count as wrong codes. The bot check is needed once
    // five failures have gathered.
    for (let count = 0; count < 10; count++)
      await attempt(home, home, { totp: 'wrong', ...(await passBotCheck(home)) });
    // Right in every part, yet refused, because the limit is checked before the code. The device
    // is known, so it isn't the limit on strangers that stops it.
    expect(await attempt(home, home, { ...codeAt(), ...(await passBotCheck(home)) })).toBe(429);
  });
});
