import { resolve } from 'node:path';
import { trim, trimEnd } from 'es-toolkit';

export type ProviderName = 'apple' | 'google';

/** What an identity token of a provider is checked against. */
export interface ProviderSettings {
  audiences: string[];
  /** A JSON Web Key Set as JSON text, or the https address of one. */
  keys: string;
}

export interface MailSettings {
  /** The mail server, as smtp:// or smtps:// with its user and password. */
  url: string;
  from: string;
}

/** A language model behind an address that speaks as OpenAI's does. */
export interface ModelSettings {
  /** Up to the version: "/chat/completions" follows it. */
  url: string;
  name: string;
  key?: string;
}

/** The household's own account at Plaid. */
export interface PlaidSettings {
  clientId: string;
  secret: string;
  /** Where Plaid listens, without a closing slash. */
  url: string;
}

type Environment = Record<string, string | undefined>;

export interface Settings {
  host: string;
  /** 0 takes any free port. */
  port: number;
  /** The address that links in mails begin with, where it isn't the one that the server listens on. */
  publicUrl?: string;
  /** Origins besides the server's own from which a browser may call it. */
  allowedOrigins: string[];
  dataDir: string;
  /** Encrypts stored secrets, in place of the key file in `dataDir`. */
  secretKey?: string;
  schemaDir: string;
  appDir: string;
  /** The address of a Metro dev server, which then serves the app instead of `appDir`. */
  appProxy?: string;
  testControls: boolean;
  /** Has the web app stand in for biometrics, Apple and Google, and accepts its made-up tokens for any address. */
  standIns: boolean;
  providers: Partial<Record<ProviderName, ProviderSettings>>;
  /** The iOS app that may open links to this server: the team's id, a dot, and the bundle id. */
  appleAppId?: string;
  /** Absent where mails stay on the mailbox page. */
  mail?: MailSettings;
  /** The addresses that may begin a household, in lower case. Absent where anybody may. */
  signUps?: string[];
  /** The entries of that list that can't be addresses. The start warns of them. */
  invalidSignUps: string[];
  /** The addresses that the stand-in for the advisor programme knows, in lower case. */
  advisors: string[];
  /** The addresses of members who see the app's tools for those who work on it, in lower case. */
  superusers: string[];
  /** The addresses of members who may act as one that lets support in, in lower case. With none, nobody can let it in. */
  supportStaff: string[];
  /** Who answers the messages to support. Without an address, they wait on the mailbox page. */
  supportEmail?: string;
  /** Where members forward receipts to. */
  receiptAddress: string;
  /** Whoever names an address sees to it that its mail arrives. */
  receivesReceipts: boolean;
  /** Proves to a support chat of another host who a member is, in place of a key that only this server knows. */
  supportChatKey?: string;
  /** Signs members in to the feature portal. Absent where there is none. */
  featurePortalKey?: string;
  /** Writes the assistant's answers. Absent where the server works them out by itself. */
  model?: ModelSettings;
  /** Links real institutions. Absent where pages of the server's own stand in for Plaid. */
  plaid?: PlaidSettings;
  /** What the app was built with, by the names that `.env.example` lists: it says to whom the app sends data. */
  appEnvironment: Environment;
  sample: boolean;
  /** Makes the sample household a demo, in which nothing can be changed. Counts at the first start only. */
  sampleIsDemo: boolean;
  samplePassword: string;
}

/** The passwords of sample households that were ever published with Quorvan. The first is what they have without a setting. */
export const PUBLISHED_PASSWORDS = ['sample-household-1', 'choose-your-own-1'] as const;

/** A reason not to start that a person can act on: it is shown as one sentence, without a stack trace. */
export class StartError extends Error {}

const toList = (text = '') => text.split(/[\s,;]+/).filter(Boolean);

/** What may stand around an address: brackets, quotation marks and a full stop. */
const AROUND = [...'<>()[]{}"\'“”„‘’«».'];

/** Leaves out the name before an address in brackets, as mail programs copy it: the "Sam Lee" of "Sam Lee <sam@example.com>". */
function dropName(text: string) {
  const [name = ''] = text.split('<', 1);
  return name.includes('@') ? text : text.slice(name.length);
}

/** Reads mail addresses, each with what may stand around it. */
function toAddresses(text = '') {
  const parts = text.toLowerCase().split(/[,;]/);
  const entries = parts.flatMap((part) => toList(part.includes('<') ? dropName(part) : part));
  return entries.map((entry) => trim(entry, AROUND)).filter(Boolean);
}

const isAddress = (text: string) => /^[^@*:<>]+@[^@*:<>]+$/.test(text);

function readPort(text: string) {
  if (!/^\d{1,5}$/.test(text) || Number(text) > 65535) {
    throw new StartError(`QUORVAN_PORT must be a number from 0 to 65535, not "${text}".`);
  }
  return Number(text);
}

function readUrl(env: Environment, name: string) {
  const text = env[name];
  if (!text) return undefined;
  if (!/^https?:\/\//.test(text) || !URL.canParse(text)) {
    throw new StartError(`${name} must be an address that begins with http:// or https://.`);
  }
  return new URL(text);
}

const readAddress = (env: Environment, name: string) => readUrl(env, name)?.origin;

function readProvider(audiences?: string, keys?: string): ProviderSettings | undefined {
  return audiences && keys ? { audiences: toList(audiences), keys } : undefined;
}

function readAppleAppId({ QUORVAN_APPLE_APP_ID: id }: Environment) {
  if (!id || /^[A-Z0-9]{10}\.[\w.-]+$/.test(id)) return id || undefined;
  throw new StartError('QUORVAN_APPLE_APP_ID must be the id of your team, a dot, and the bundle id of the app.');
}

/** Encodes what would end an address within its password ("/", "?" and "#"), or keep that from being decoded (a "%" alone). */
function encodePassword(url: string) {
  const [from, to] = [url.indexOf(':', url.indexOf('//')) + 1, url.lastIndexOf('@')];
  if (from === 0 || to < from) return url;
  const password = url.slice(from, to).replaceAll(/[/?#]|%(?![\da-f]{2})/gi, encodeURIComponent);
  return url.slice(0, from) + password + url.slice(to);
}

function readMail({ QUORVAN_SMTP_URL: text, QUORVAN_MAIL_FROM: from }: Environment): MailSettings | undefined {
  if (!text) return undefined;
  // The address holds a password, so it isn't repeated.
  if (!/^smtps?:\/\//.test(text)) {
    throw new StartError('QUORVAN_SMTP_URL must be an address that begins with smtp:// or smtps://.');
  }
  const url = encodePassword(text);
  if (!URL.canParse(url) || url.endsWith(':')) {
    throw new StartError(
      'QUORVAN_SMTP_URL is no whole address, such as smtps://user:password@mail.example.com. If there is a "#" in the ' +
        'password, put quotation marks around the address: otherwise the line ends there.',
    );
  }
  if (!from) throw new StartError('Mails need a sender: set QUORVAN_MAIL_FROM to an address.');
  return { url, from };
}

/**
 * Without a setting, anybody may sign up who is at this machine, or has the key of the mailbox where the code waits. Others
 * could once mails go out, or a provider vouches for them.
 */
function readSignUps(env: Environment, settings: Settings) {
  const entries = toAddresses(env.QUORVAN_SIGN_UPS);
  if (entries.includes('anybody')) return undefined;
  if (entries.length > 0 && !entries.some((entry) => entry.includes('@'))) {
    throw new StartError('QUORVAN_SIGN_UPS must be "anybody", or addresses such as you@example.com,sam@example.com.');
  }
  const { mail, providers } = settings;
  const isOpenToStrangers = isExposed(settings) && [mail, providers.apple, providers.google].some(Boolean);
  return entries.length > 0 || isOpenToStrangers ? entries.filter(isAddress) : undefined;
}

function readModel(env: Environment): ModelSettings | undefined {
  const url = readUrl(env, 'QUORVAN_MODEL_URL');
  if (!url) return undefined;
  if (!env.QUORVAN_MODEL_NAME) throw new StartError('A language model needs its name: set QUORVAN_MODEL_NAME.');
  return { url: url.href, name: env.QUORVAN_MODEL_NAME, key: env.QUORVAN_MODEL_KEY || undefined };
}

const PLAID_ENVIRONMENTS = ['sandbox', 'production'];

function readPlaid(env: Environment): PlaidSettings | undefined {
  const { QUORVAN_PLAID_CLIENT_ID: clientId, QUORVAN_PLAID_SECRET: secret, QUORVAN_PLAID_ENVIRONMENT: name = '' } = env;
  if (!clientId && !secret && !name) return undefined;
  if (!clientId || !secret) {
    throw new StartError('Plaid needs both of its keys: set QUORVAN_PLAID_CLIENT_ID and QUORVAN_PLAID_SECRET.');
  }
  if (PLAID_ENVIRONMENTS.includes(name)) return { clientId, secret, url: `https://${name}.plaid.com` };
  // A scripted one, for tests. The keys go nowhere else.
  const url = URL.parse(name);
  if (url && isLoopback(url.hostname)) return { clientId, secret, url: url.origin };
  throw new StartError('QUORVAN_PLAID_ENVIRONMENT must be "sandbox" or "production".');
}

export const isLoopback = (host: string) => /^(localhost|127(\.\d+){3}|\[?::1\]?)$/.test(host);

/** Whether the settings let anybody beyond this machine reach the server, by the network, a proxy or a foreign page. */
export const isExposed = ({ host, publicUrl, allowedOrigins }: Settings) =>
  !isLoopback(host) ||
  [...allowedOrigins, ...(publicUrl ? [publicUrl] : [])].some((url) => !isLoopback(URL.parse(url)?.hostname ?? ''));

const PUBLISHED: readonly string[] = PUBLISHED_PASSWORDS;

/**
 * Whether a password is one that anybody can read. It opens nothing where others can reach the server. Spellings with the same hash
 * count as well: that is made of the normalized text, and fills up a short one with zero bytes.
 */
export const isPublished = (password: string) => PUBLISHED.includes(trimEnd(password.normalize('NFKC'), '\0'));

/** Reads the server's settings; relative folders are taken from `projectDir`. */
export function readSettings(env: Environment, projectDir: string): Settings {
  const settings: Settings = {
    host: env.QUORVAN_HOST || '127.0.0.1',
    port: readPort(env.QUORVAN_PORT || '8000'),
    publicUrl: readAddress(env, 'QUORVAN_PUBLIC_URL'),
    allowedOrigins: toList(env.QUORVAN_ALLOWED_ORIGINS ?? 'http://localhost:8081,http://127.0.0.1:8081'),
    dataDir: resolve(projectDir, env.QUORVAN_DATA_DIR || '.data'),
    secretKey: env.QUORVAN_SECRET_KEY || undefined,
    schemaDir: resolve(projectDir, 'common/graphql'),
    appDir: resolve(projectDir, env.QUORVAN_APP_DIR || 'dist/web'),
    appProxy: readAddress(env, 'QUORVAN_APP_PROXY'),
    testControls: env.QUORVAN_TEST_CONTROLS === '1',
    standIns: env.QUORVAN_STAND_INS === '1',
    providers: {
      apple: readProvider(env.QUORVAN_APPLE_AUDIENCES, env.QUORVAN_APPLE_KEYS),
      google: readProvider(env.QUORVAN_GOOGLE_AUDIENCES, env.QUORVAN_GOOGLE_KEYS),
    },
    appleAppId: readAppleAppId(env),
    mail: readMail(env),
    invalidSignUps: [],
    advisors: toAddresses(env.QUORVAN_ADVISORS ?? 'advisor@example.com'),
    superusers: toAddresses(env.QUORVAN_SUPERUSERS),
    supportStaff: toAddresses(env.QUORVAN_SUPPORT_STAFF),
    supportEmail: env.QUORVAN_SUPPORT_EMAIL || undefined,
    receivesReceipts: Boolean(env.QUORVAN_RECEIPT_ADDRESS),
    receiptAddress: env.QUORVAN_RECEIPT_ADDRESS || 'receipts@quorvan.example',
    supportChatKey: env.QUORVAN_SUPPORT_CHAT_KEY || undefined,
    featurePortalKey: env.QUORVAN_FEATURE_PORTAL_KEY || undefined,
    model: readModel(env),
    plaid: readPlaid(env),
    appEnvironment: Object.fromEntries(Object.entries(env).filter(([name]) => name.startsWith('EXPO_PUBLIC_'))),
    sample: env.QUORVAN_SAMPLE !== '0',
    sampleIsDemo: env.QUORVAN_SAMPLE === 'demo',
    samplePassword: env.QUORVAN_SAMPLE_PASSWORD || PUBLISHED_PASSWORDS[0],
  };
  settings.signUps = readSignUps(env, settings);
  if (settings.signUps) {
    settings.invalidSignUps = toAddresses(env.QUORVAN_SIGN_UPS).filter((entry) => !isAddress(entry));
  }
  if (settings.standIns && isExposed(settings)) {
    throw new StartError(
      'Others can reach this server, and with its stand-ins they could claim any address: unset QUORVAN_STAND_INS, or ' +
        'keep QUORVAN_HOST, QUORVAN_PUBLIC_URL and QUORVAN_ALLOWED_ORIGINS to this machine.',
    );
  }
  return settings;
}
