import { isExposed, readSettings } from './settings.ts';

test.each([
  [{}, false],
  [{ QUORVAN_HOST: '::1', QUORVAN_PUBLIC_URL: 'http://localhost:3000' }, false],
  [{ QUORVAN_HOST: '0.0.0.0' }, true],
  [{ QUORVAN_HOST: '192.168.1.20' }, true],
  [{ QUORVAN_PUBLIC_URL: 'https://127.0.0.1.example.com' }, true],
  [{ QUORVAN_ALLOWED_ORIGINS: 'http://localhost:8081 https://money.example.com' }, true],
])('with %j, others can reach the server: %s', (env, expected) => {
  expect(isExposed(readSettings(env, '/'))).toBe(expected);
  const withStandIns = () => readSettings({ ...env, QUORVAN_STAND_INS: '1' }, '/');
  if (expected) expect(withStandIns).toThrow('QUORVAN_STAND_INS');
  else expect(withStandIns).not.toThrow();
});

const OPEN = { QUORVAN_PUBLIC_URL: 'https://money.example.com' };
const MAIL = { QUORVAN_SMTP_URL: 'smtp://127.0.0.1', QUORVAN_MAIL_FROM: 'home@example.com' };
const GOOGLE = { QUORVAN_GOOGLE_AUDIENCES: 'quorvan', QUORVAN_GOOGLE_KEYS: '{}' };

test.each([
  ['anybody', {}],
  ['anybody', { ...MAIL, ...GOOGLE }],
  ['anybody', OPEN],
  ['nobody', { ...OPEN, ...MAIL }],
  ['nobody', { QUORVAN_HOST: '0.0.0.0', ...GOOGLE, QUORVAN_SIGN_UPS: '' }],
  ['anybody', { ...OPEN, ...MAIL, QUORVAN_SIGN_UPS: 'Anybody' }],
  ['you@example.com sam@example.com', { QUORVAN_SIGN_UPS: 'You@example.com, sam@example.com' }],
  ['you@example.com sam@example.com', { QUORVAN_SIGN_UPS: '<you@example.com>;"sam@example.com"' }],
  ['you@example.com sam@example.com', { QUORVAN_SIGN_UPS: 'You <you@example.com> Sam Lee <sam@example.com>' }],
  ['you@example.com sam@example.com', { QUORVAN_SIGN_UPS: '“you@example.com” and (sam@example.com).' }],
  ['you@example.com', { QUORVAN_SIGN_UPS: 'you@example.com,*@example.com' }],
  ['nobody', { QUORVAN_SIGN_UPS: '@example.com' }],
])('%s may begin a household with %j', (who, env) => {
  const { signUps = ['anybody'] } = readSettings(env, '/');
  expect(signUps.join(' ') || 'nobody').toBe(who);
});

test('any other word stops the start, since it would let nobody in', () => {
  expect(() => readSettings({ QUORVAN_SIGN_UPS: 'everybody' }, '/')).toThrow('QUORVAN_SIGN_UPS');
});

test.each([
  ["o'neil@example.com *@example.com mailto:sam@example.com;sam", ['*@example.com', 'mailto:sam@example.com', 'sam']],
  ['You <you@example.com>, Sam Lee <sam@example.com>', []],
  ['you@example.com anybody', []],
])('of %s, what can be no address is named', (text, expected) => {
  expect(readSettings({ QUORVAN_SIGN_UPS: text }, '/').invalidSignUps).toEqual(expected);
});

describe('the address of a mail server', () => {
  const readMail = (url: string) => readSettings({ ...MAIL, QUORVAN_SMTP_URL: url }, '/').mail?.url;

  test.each([
    // as it is written, the password that is meant
    ['smtps://user:s#c/r?t@mail.example.com', 's#c/r?t'],
    ['smtps://user:5%s#cret@mail.example.com', '5%s#cret'],
    ['smtps://user:s%23cret@mail.example.com:465/?pool=true', 's#cret'],
    ['smtps://you@example.com:1/s@cret@mail.example.com', '1/s@cret'],
  ])('%s has the password %s', (written, password) => {
    const url = new URL(readMail(written) ?? '');
    expect([url.hostname, decodeURIComponent(url.password)]).toEqual(['mail.example.com', password]);
  });

  test.each([
    ['mail.example.com', 'begins with smtp://'],
    ['smtps://user:s', 'quotation marks'],
    ['smtps://user:', 'quotation marks'],
  ])('%s stops the start, which says: %s', (written, words) => {
    expect(() => readMail(written)).toThrow(words);
  });
});

test('a language model has an address with its path, and a name', () => {
  const env = { QUORVAN_MODEL_URL: 'http://127.0.0.1:9000/v1' };
  expect(() => readSettings(env, '/')).toThrow('QUORVAN_MODEL_NAME');
  expect(readSettings({ ...env, QUORVAN_MODEL_NAME: 'small' }, '/').model).toEqual({
    url: 'http://127.0.0.1:9000/v1',
    name: 'small',
  });
});

test('Plaid has both keys, and no address but its own or one on this machine', () => {
  const keys = { QUORVAN_PLAID_CLIENT_ID: 'id', QUORVAN_PLAID_SECRET: 's3cret' };
  const urlIn = (name: string) => readSettings({ ...keys, QUORVAN_PLAID_ENVIRONMENT: name }, '/').plaid?.url;
  expect(readSettings({}, '/').plaid).toBeUndefined();
  expect(urlIn('production')).toBe('https://production.plaid.com');
  expect(urlIn('http://127.0.0.1:9000')).toBe('http://127.0.0.1:9000');
  for (const name of ['', 'development', 'https://plaid.example.com']) {
    expect(() => urlIn(name)).toThrow('QUORVAN_PLAID_ENVIRONMENT');
  }
  expect(() => readSettings({ ...keys, QUORVAN_PLAID_SECRET: '' }, '/')).toThrow('QUORVAN_PLAID_SECRET');
});
