import { crc32 } from 'node:zlib';
import { toNameKey, toSearchKey } from '../../common/rules/names.ts';
import type { Scope, Visit } from '../frame/context.ts';
import { defineRowLoader } from '../frame/loaders.ts';
import type { Db, Row } from '../frame/tables.ts';
import type { DataProviderLegacy, InstitutionStatus, TopInstitutionGroupType } from '../generated/resolvers.ts';
import { drawMark, type Mark } from '../images/marks.ts';
import type { Settings } from '../settings.ts';

/** What a person can have at an institution. The stand-in bank makes up an account for each. */
export type Product =
  | 'checking'
  | 'savings'
  | 'cd'
  | 'creditCard'
  | 'brokerage'
  | 'retirement'
  | 'collegeFund'
  | 'healthSavings'
  | 'mortgage'
  | 'carLoan'
  | 'studentLoan'
  | 'crypto';

interface Traits {
  /** How its data arrives, where that isn't without trouble. */
  status?: InstitutionStatus;
  balanceStatus?: InstitutionStatus;
  transactionsStatus?: InstitutionStatus;
  issues?: string;
  /** Takes no new connections. */
  isClosed?: boolean;
  /** Asked before somebody connects. */
  warning?: { title: string; message: string };
  /** The stand-in provider loses the connection at the first refresh here. */
  dropsConnection?: boolean;
  /** What is told of a real one. */
  real?: Pick<Row<'plaidInstitution'>, 'url' | 'logo' | 'products' | 'routingNumber'>;
}

export interface Institution extends Mark, Traits {
  id: string;
  name: string;
  group: TopInstitutionGroupType;
  /** The best first. */
  dataProviders: readonly [DataProviderLegacy, ...DataProviderLegacy[]];
  products: readonly Product[];
}

const define = (
  id: string,
  name: string,
  [shape, color]: [Mark['shape'], string],
  dataProviders: Institution['dataProviders'],
  products: readonly Product[],
  traits: Traits = {},
) => ({ id, name, shape, color, dataProviders, products, ...traits });

// prettier-ignore
const BANKS = [
  define('tidewell', 'Tidewell Bank', ['waves', '#1f6fb2'], ['PLAID', 'MX', 'FINICITY'], ['checking', 'savings', 'creditCard']),
  define('bramblegate', 'Bramblegate Bank', ['clover', '#a8323e'], ['PLAID', 'FINICITY'], ['checking', 'savings', 'creditCard', 'mortgage']),
  define('fernhollow', 'Fernhollow Credit Union', ['leaf', '#2f8a5b'], ['MX', 'PLAID'], ['checking', 'savings', 'carLoan']),
  define('lumora', 'Lumora Card', ['diamond', '#6247aa'], ['PLAID'], ['creditCard']),
  define('northquay', 'Northquay Savings', ['bars', '#0f5e7d'], ['FINICITY', 'PLAID'], ['savings', 'cd']),
  define('apple-card', 'Apple Card', ['ring', '#3b3b40'], ['APPLE_FINANCE_KIT'], []),
  define('ospreyline', 'Ospreyline Bank', ['peak', '#28406e'], ['PLAID', 'MX'], ['checking', 'savings', 'creditCard']),
  define('marigold', 'Marigold Federal Credit Union', ['clover', '#c98a12'], ['MX'], ['checking', 'savings', 'creditCard', 'carLoan']),
  define('velmora', 'Velmora Direct', ['moon', '#0c7c74'], ['PLAID', 'FINICITY'], ['checking', 'savings'], {
    status: 'DEGRADED', transactionsStatus: 'DEGRADED', balanceStatus: 'HEALTHY',
    issues: 'Transactions from Velmora Direct arrive up to a day late.',
  }),
  define('kindlewood', 'Kindlewood Card', ['leaf', '#b5532a'], ['PLAID', 'MX'], ['creditCard']),
  define('saltmarsh', 'Saltmarsh Community Bank', ['waves', '#4d7a68'], ['FINICITY'], ['checking', 'savings', 'mortgage']),
  define('tallowmere', 'Tallowmere Trust', ['bars', '#7c3f5e'], ['MX', 'FINICITY'], ['checking', 'savings'], {
    warning: {
      title: 'Tallowmere Trust asks for a code every time',
      message: 'It wants a new code for each update, so you will have to reconnect often. Do you want to continue?',
    },
  }),
  define('quillbrook', 'Quillbrook Bank', ['diamond', '#5d6470'], ['PLAID'], ['checking', 'savings'], {
    status: 'DOWN', isClosed: true,
    issues: 'Quillbrook Bank is moving to a new system, and takes no new connections until it is done.',
  }),
  define('copperlane', 'Copperlane Bank', ['ring', '#8f4a24'], ['PLAID', 'MX', 'FINICITY'], ['checking', 'savings', 'cd', 'creditCard']),
  define('hollybrook', 'Hollybrook Credit Union', ['leaf', '#7a2f3c'], ['MX', 'FINICITY'], ['checking', 'savings', 'studentLoan']),
  define('pinecrag', 'Pinecrag Business Bank', ['peak', '#3a6b35'], ['FINICITY', 'MX'], ['checking', 'creditCard']),
];

// prettier-ignore
const INVESTMENTS_AND_LOANS = [
  define('cairnpeak', 'Cairnpeak Investments', ['peak', '#17565c'], ['FINICITY', 'PLAID'], ['brokerage', 'retirement']),
  define('evenfall', 'Evenfall Retirement', ['moon', '#b3475f'], ['FINICITY', 'MX'], ['retirement']),
  define('coinbase', 'Coinbase', ['ring', '#1f5fe0'], ['COINBASE'], ['crypto']),
  define('silverfen', 'Silverfen Invest', ['waves', '#5a6f8c'], ['PLAID', 'MX'], ['brokerage', 'retirement', 'collegeFund']),
  define('hearthmere', 'Hearthmere Home Loans', ['clover', '#c2622d'], ['MX', 'PLAID'], ['mortgage']),
  define('brightmoor', 'Brightmoor Wealth', ['bars', '#9a6a12'], ['MX', 'FINICITY'], ['brokerage']),
  define('axlewood', 'Axlewood Auto Finance', ['ring', '#46556b'], ['MX'], ['carLoan'], { dropsConnection: true }),
  define('larkfield', 'Larkfield College Savings', ['leaf', '#3f7fa6'], ['PLAID'], ['collegeFund']),
  define('penrowan', 'Penrowan Student Loans', ['diamond', '#2c7a4b'], ['PLAID', 'FINICITY'], ['studentLoan']),
  define('mintleaf', 'Mintleaf Health Savings', ['leaf', '#1b9183'], ['MX', 'PLAID'], ['healthSavings']),
  define('oakenshade', 'Oakenshade Mortgage', ['clover', '#6d5136'], ['FINICITY'], ['mortgage'], {
    status: 'DEGRADED', balanceStatus: 'DEGRADED',
    issues: 'Balances from Oakenshade Mortgage are sometimes a month old.',
  }),
  define('farrowgate', 'Farrowgate Lending', ['bars', '#365f91'], ['PLAID', 'MX'], ['carLoan', 'studentLoan']),
  define('wrenfield', 'Wrenfield Pensions', ['moon', '#4f4a8f'], ['FINICITY', 'PLAID'], ['retirement']),
];

// prettier-ignore
const ASSETS = [
  define('zillow', 'Zillow', ['peak', '#006aff'], ['ZILLOW'], []),
];

const inGroup = (group: TopInstitutionGroupType, institutions: Omit<Institution, 'group'>[]): Institution[] =>
  institutions.map((institution) => ({ ...institution, group }));

/** All made up but for the three with a provider of their own. The most popular of each group come first. */
export const INSTITUTIONS = [
  ...inGroup('banks_credit_cards', BANKS),
  ...inGroup('investments_loans', INVESTMENTS_AND_LOANS),
  ...inGroup('assets', ASSETS),
];

export const findInstitution = (id: string | null | undefined) => INSTITUTIONS.find((known) => known.id === id) ?? null;

const NEUTRAL_COLOR = '#5d6470';
const PLAID_ID = /^ins_/;

/** Whether an id is Plaid's own, and so a real institution's. No made-up one has such an id here. */
export const isAtPlaid = (institutionId: string) => PLAID_ID.test(institutionId);

async function listReal(db: Db, ids: string[]) {
  const rows = await db.selectFrom('plaidInstitution').selectAll().where('id', 'in', ids).execute();
  return rows.map(({ id, name, color, ...real }): Institution => ({
    ...{ id, name, real, shape: 'bars', color: color ?? NEUTRAL_COLOR },
    ...{ group: 'banks_credit_cards', dataProviders: ['PLAID'], products: [] },
  }));
}

const loadReal = defineRowLoader(({ db }, ids) => listReal(db, ids));

/** An institution by its id, whether it is made up or real. */
export const readInstitution = async (scope: Scope, id: string | null | undefined) =>
  findInstitution(id) ?? loadReal(scope, id);

/** The same for whoever belongs to no household. */
export const readPublicInstitution = async ({ unscopedDb }: Visit, id = '') =>
  findInstitution(id) ?? (await listReal(unscopedDb, [id]))[0];

/** A picture as base64; null for a real one of which there is none. */
export const logoOf = (institution: Institution) =>
  institution.real ? institution.real.logo : drawMark(institution).toString('base64');

const PROVIDER_IDS: Partial<Record<DataProviderLegacy, (id: string) => string>> = {
  PLAID: (id) => (isAtPlaid(id) ? id : `ins_${crc32(id) % 1_000_000}`),
  FINICITY: (id) => String(100_000 + (crc32(`finicity ${id}`) % 900_000)),
  MX: (id) => `mx_${id}`,
};

/** Opens Plaid without an institution: it shows the best known, which nobody else can tell. */
export const ANY_AT_PLAID: Institution = {
  ...define('any-at-plaid', 'Choose your institution at Plaid', ['bars', NEUTRAL_COLOR], ['PLAID'], []),
  group: 'banks_credit_cards',
};

/** What a provider calls an institution; null where it doesn't serve it. */
export const idAtProvider = ({ id, dataProviders }: Institution, provider: DataProviderLegacy) =>
  (id !== ANY_AT_PLAID.id && dataProviders.includes(provider) && PROVIDER_IDS[provider]?.(id)) || null;

export const findByProviderId = (provider: DataProviderLegacy, providerId: string | null | undefined) =>
  (providerId && INSTITUTIONS.find((known) => idAtProvider(known, provider) === providerId)) || null;

/** Those that one of the providers serves, which are named in any letter case. */
export function listServed(institutions: readonly Institution[], dataProviders: readonly (string | null)[]) {
  const offered = new Set(dataProviders.map((provider) => provider?.toUpperCase()));
  return institutions.filter((institution) => institution.dataProviders.some((provider) => offered.has(provider)));
}

const STANDING_IN = new Set<DataProviderLegacy>(['PLAID', 'MX', 'FINICITY', 'COINBASE']);

/** Whether an institution is one of the server's own, with accounts that pages of the server make up. */
export const isMadeUp = ({ id, real, dataProviders }: Institution) =>
  !real && id !== ANY_AT_PLAID.id && dataProviders.some((provider) => STANDING_IN.has(provider));

/** Where real institutions can be linked, there are no made-up ones beside them. */
export const isOffered = ({ plaid }: Pick<Settings, 'plaid'>, institution: Institution) =>
  !plaid || !isMadeUp(institution);

/** A name that begins with the text comes before one with a later word that does, and that before any other match. */
export function searchByName(institutions: Institution[], search: string) {
  const text = toSearchKey(search);
  const rank = ({ name }: Institution) => {
    const key = toSearchKey(name);
    if (key.startsWith(text)) return 0;
    return key.includes(` ${text}`) ? 1 : 2;
  };
  return institutions
    .filter(({ name }) => toSearchKey(name).includes(text))
    .sort((one, other) => rank(one) - rank(other));
}

export const loadCredential = defineRowLoader(({ db }, ids) =>
  db.selectFrom('credential').selectAll().where('id', 'in', ids).execute(),
);

/** The household's connections, or those to one institution, whichever record Plaid has of it. */
export async function listConnections(scope: Scope, institutionId?: string | null) {
  const credentials = await scope.db.selectFrom('credential').selectAll().orderBy('createdAt').orderBy('id').execute();
  if (typeof institutionId !== 'string') return credentials;
  const nameOf = async (id: string) => toNameKey((await readInstitution(scope, id))?.name ?? id);
  const name = await nameOf(institutionId);
  const names = await Promise.all(credentials.map((credential) => nameOf(credential.institutionId)));
  return credentials.filter((_, index) => names[index] === name);
}

/** The codes of what neither time nor a new login mends: only a new connection goes on with the accounts. */
export const NEEDS_NEW_CONNECTION: ReadonlySet<string> = new Set([
  'INVALID_ACCESS_TOKEN',
  'INSTITUTION_NO_LONGER_SUPPORTED',
  'ITEM_NOT_SUPPORTED',
]);

/** Whether a new connection goes on with the accounts of this one. */
export const isLeft = (credential: Row<'credential'>) =>
  isSyncDisabled(credential) || NEEDS_NEW_CONNECTION.has(credential.trouble?.all?.code ?? '');

/** Whether a connection has come to its end. Its accounts stay as they are. */
export const isSyncDisabled = ({
  syncDisabledAt,
  disconnectedFromDataProviderAt,
}: Pick<Row<'credential'>, 'syncDisabledAt' | 'disconnectedFromDataProviderAt'>) =>
  syncDisabledAt !== null || disconnectedFromDataProviderAt !== null;

/** Why a provider or an institution has ended a connection, as the app knows it. */
export const ENDED_BY_PROVIDER = 'data_provider';

export type Need = 'newLogin' | 'newLoginSoon' | 'newConnection';

/** What a connection needs of its members to go on. One that they have ended themselves needs nothing. */
export function needOf(credential: Row<'credential'>): Need | null {
  const { updateRequired, syncDisabledReason, trouble } = credential;
  if (isSyncDisabled(credential)) return syncDisabledReason === ENDED_BY_PROVIDER ? 'newConnection' : null;
  if (isLeft(credential)) return 'newConnection';
  if (!updateRequired) return null;
  return trouble?.consentEndsOn ? 'newLoginSoon' : 'newLogin';
}

/** Whether a connection goes on without its members, at least for now. */
export const isConnected = (credential: Row<'credential'>) =>
  !isSyncDisabled(credential) && [null, 'newLoginSoon'].includes(needOf(credential));

/** Whether a connection brings news. If its institution can't be reached, it brings none, though the provider answers. */
export const isWorking = (credential: Row<'credential'>) => isConnected(credential) && !credential.trouble?.isSilent;

/** The institution that a credential signs in to; null without one. */
export const loadInstitution = async (scope: Scope, credentialId: string | null) =>
  readInstitution(scope, (await loadCredential(scope, credentialId))?.institutionId);

export const institutionLogoUrl = ({ baseUrl }: Pick<Visit, 'baseUrl'>, { id }: Institution) =>
  `${baseUrl}/institution-logos/${id}`;
