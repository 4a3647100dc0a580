import { maxBy, without } from 'es-toolkit';
import type { LinkTokenCreateRequest, LinkTokenCreateResponse, LinkTokenGetSessionsResponse, Products } from 'plaid';
import type { PlaidFocus } from '../../common/rules/signals.ts';
import type { Context, Services } from '../frame/context.ts';
import { MINUTE_MS, stampAfter } from '../frame/dates.ts';
import { newId } from '../frame/ids.ts';
import { defineJob } from '../frame/jobs.ts';
import { found, Refusal } from '../frame/refusal.ts';
import { hashToken } from '../frame/secrets.ts';
import type { Outset } from '../frame/slowFields.ts';
import type { MutationCreatePlaidLinkTokenArgs } from '../generated/resolvers.ts';
import { isLeft, isWorking, listConnections, readInstitution } from '../institutions/institutions.ts';
import { refuseEnded, requireRepairable } from '../linking/sessions.ts';
import { createAsk, ENDED, orRefuse, PlaidFailure, type Ask } from './client.ts';
import { connect, openAccess, wantNewsOf } from './connecting.ts';
import { COUNTRIES, meetInstitution } from './institutions.ts';

type Product = 'transactions' | 'investments' | 'liabilities';

/** The products by what a person wants to connect, the one first that a login has to have. */
const PRODUCTS: Record<PlaidFocus | 'everything', Product[]> = {
  everything: ['transactions', 'investments', 'liabilities'],
  investments: ['investments', 'liabilities', 'transactions'],
  loans: ['liabilities', 'investments', 'transactions'],
};
/** Plaid gives no more than two years, and never more than was asked for. */
const DAYS_OF_HISTORY = 730;

export function requirePlaid({ settings }: Services, signal?: AbortSignal) {
  if (!settings.plaid) throw new Refusal('This server no longer has keys for Plaid.');
  return createAsk(settings.plaid, signal);
}

/** Waits for an answer about a connection. One that Plaid has ended ends here too, as soon as its news are fetched. */
export const orEnd = <Answer>({ transact }: Outset, credentialId: string, asked: Promise<Answer>) =>
  asked.catch(async (error: unknown) => {
    if (!(error instanceof PlaidFailure) || !ENDED.has(error.code)) throw error;
    await transact((scope) => wantNewsOf(scope, credentialId));
    throw refuseEnded();
  });

/** Only one product is required: a login without it can't be linked. */
function requireProduct(needed: Product, others: Product[]): Partial<LinkTokenCreateRequest> {
  return {
    products: [needed] as Products[],
    required_if_supported_products: others.length > 0 ? (others as Products[]) : undefined,
    transactions: [needed, ...others].includes('transactions') ? { days_requested: DAYS_OF_HISTORY } : undefined,
  };
}

function chooseProducts(offered: readonly string[] = [], focus?: string | null) {
  const wanted = PRODUCTS[focus === 'investments' || focus === 'loans' ? focus : 'everything'];
  const needed = wanted.find((product) => offered.includes(product)) ?? wanted[0]!;
  return requireProduct(needed, without(wanted, needed));
}

async function describeRepair(context: Context, credentialId: string): Promise<Partial<LinkTokenCreateRequest>> {
  await requireRepairable(context, credentialId, 'PLAID');
  const item = await context.db
    .selectFrom('plaidItem')
    .selectAll()
    .where('credentialId', '=', credentialId)
    .executeTakeFirst();
  const access_token = openAccess(context.services, found(item, 'connection'));
  return { access_token, update: { account_selection_enabled: true } };
}

/** Where Plaid leads back to. A browser has nothing to lead back to, and opens a page of Plaid's own. */
function describeReturn({ redirectUri, androidPackageName }: MutationCreatePlaidLinkTokenArgs) {
  if (androidPackageName) return { android_package_name: androidPackageName };
  if (!redirectUri) return { hosted_link: {} };
  // Plaid takes no other address. Without one, institutions with a sign-in page of their own can't be linked.
  return redirectUri.startsWith('https://') ? { redirect_uri: redirectUri } : {};
}

/** What is left to ask for, where Plaid refuses something that a page can do without. */
function simplify(request: LinkTokenCreateRequest, code: string) {
  const { products, required_if_supported_products: others, redirect_uri } = request;
  // The household's keys are for some products alone.
  if (code === 'INVALID_PRODUCT' && others) return { ...request, ...requireProduct(products![0] as Product, []) };
  // Nobody has registered the address. Only institutions with a sign-in page of their own can't do without it.
  if (code === 'INVALID_FIELD' && redirect_uri) return { ...request, redirect_uri: undefined };
  return undefined;
}

async function askForPage(ask: Ask, request: LinkTokenCreateRequest): Promise<LinkTokenCreateResponse> {
  try {
    return await ask((api, options) => api.linkTokenCreate(request, options));
  } catch (error) {
    const simpler = error instanceof PlaidFailure && simplify(request, error.code);
    if (!simpler) throw error;
    return askForPage(ask, simpler);
  }
}

/** How long Plaid's page can be opened, and what it hands over be used. */
const PAGE_LASTS_MS = 30 * MINUTE_MS;
const FINISH_AFTER_MS = 10 * MINUTE_MS;
const FORGET_AFTER_MS = 2 * PAGE_LASTS_MS;

export async function createLink(outset: Outset, args: MutationCreatePlaidLinkTokenArgs) {
  const { services, transact } = outset;
  const { credentialId = null, plaidInstitutionId, linkCustomizationName } = args;
  const ask = requirePlaid(services);
  const wanted = await transact(async (context) => {
    const user = { client_user_id: context.userId };
    if (credentialId) return { ...(await describeRepair(context, credentialId)), user };
    const { real } = (await readInstitution(context, plaidInstitutionId)) ?? {};
    const highlighted = real?.routingNumber ? { institution_data: { routing_number: real.routingNumber } } : {};
    return { ...chooseProducts(real?.products, linkCustomizationName), ...highlighted, user };
  });
  const request: LinkTokenCreateRequest = {
    ...wanted,
    ...describeReturn(args),
    client_name: 'Quorvan',
    language: 'en',
    country_codes: COUNTRIES,
  };
  const asked = askForPage(ask, request);
  const answer = await orRefuse(credentialId ? orEnd(outset, credentialId, asked) : asked);
  const { link_token: token, hosted_link_url: url } = answer;

  return async (context: Context) => {
    const { db, userId, now, schedule } = context;
    const id = newId();
    const { secretBox } = services;
    // Whoever links a bank anew may know of its end before we do, and its accounts go on only then.
    const known = !credentialId && plaidInstitutionId ? await listConnections(context, plaidInstitutionId) : [];
    for (const connection of known) if (!isLeft(connection)) await wantNewsOf(context, connection.id);
    await db
      .insertInto('plaidLink')
      .values({
        id,
        userId,
        credentialId,
        tokenHash: hashToken(token),
        sealedToken: secretBox.seal(token, id),
        sealedUrl: url ? secretBox.seal(url, id) : null,
        createdAt: now().toISOString(),
      })
      .execute();
    if (url) await schedule(finishLeftLink, { linkId: id }, { dueAt: stampAfter(now(), FINISH_AFTER_MS) });
    return token;
  };
}

/** What a session on Plaid's page has brought, if a person went through with it. */
function readConnected({ link_session_id: sessionId, results, on_success }: LinkTokenGetSessionsResponse) {
  const added = results?.item_add_results[0];
  const publicToken = added?.public_token ?? on_success?.public_token;
  if (!publicToken) return [];
  const { institution_id = '', name = '' } = added?.institution ?? on_success?.metadata?.institution ?? {};
  return { sessionId, publicToken, institutionId: institution_id, institutionName: name };
}

/** What a person has done on Plaid's page so far. It can be opened several times. */
function readSessions(sessions: LinkTokenGetSessionsResponse[] = []) {
  const last = maxBy(sessions, ({ started_at }) => Date.parse(started_at ?? '') || 0);
  const hasLeft = Boolean(last?.exit ?? last?.on_exit);
  return {
    connected: sessions.flatMap(readConnected)[0],
    hasLeft,
    isFinished: Boolean(last?.finished_at) && !hasLeft,
  };
}

async function readLink(ask: Ask, link_token: string) {
  const { link_sessions } = await ask((api, options) => api.linkTokenGet({ link_token }, options));
  return readSessions(link_sessions);
}

/** Says how far a person has come on the page that their browser has opened. It tells the app nothing by itself. */
export async function followLink({ services, transact }: Outset, linkToken: string) {
  const { link, now } = await transact(async ({ db, userId, now }) => ({
    now: now(),
    link: await db
      .selectFrom('plaidLink')
      .selectAll()
      .where('tokenHash', '=', hashToken(linkToken))
      .where('userId', '=', userId)
      .executeTakeFirst(),
  }));
  const { id, sealedUrl, credentialId, createdAt } = found(link, 'page');
  const { connected, hasLeft, isFinished } = await orRefuse(readLink(requirePlaid(services), linkToken));
  const isDone = credentialId ? isFinished || Boolean(connected) : Boolean(connected);
  return {
    url: found(sealedUrl && services.secretBox.open(sealedUrl, id), 'page'),
    isOver: createdAt < stampAfter(now, -PAGE_LASTS_MS),
    isDone,
    hasLeft,
    publicToken: connected?.publicToken ?? null,
    linkSessionId: connected?.sessionId ?? null,
    plaidInstitutionId: connected?.institutionId ?? null,
    plaidInstitutionName: connected?.institutionName ?? null,
  };
}

/**
 * Adds or repairs what a person has connected in a tab of its own after the app was closed. Where the household has the
 * institution already, nobody can be asked whether that is meant, so it is left.
 */
export const finishLeftLink = defineJob<{ linkId: string }>({
  name: 'plaid.finishLeftLink',
  pausesMs: [MINUTE_MS, ...Array<number>(FORGET_AFTER_MS / FINISH_AFTER_MS).fill(FINISH_AFTER_MS)],
  async run({ data: { linkId }, transact, signal }): Promise<void> {
    const known = await transact(async ({ db, services, now }) => {
      const link = await db.selectFrom('plaidLink').selectAll().where('id', '=', linkId).executeTakeFirst();
      return link && { link, services, isOver: link.createdAt < stampAfter(now(), -FORGET_AFTER_MS) };
    });
    if (!known?.services.settings.plaid) return;
    const { link, services, isOver } = known;
    if (isOver) return;
    const ask = requirePlaid(services, signal);
    const token = found(services.secretBox.open(link.sealedToken, link.id), 'page');
    const { connected, isFinished } = await readLink(ask, token);
    const { credentialId } = link;
    if (credentialId && (connected ?? isFinished)) {
      return transact((scope) => wantNewsOf(scope, credentialId));
    }
    if (!connected) {
      return transact(({ schedule, now }) =>
        schedule(finishLeftLink, { linkId }, { dueAt: stampAfter(now(), FINISH_AFTER_MS) }),
      );
    }
    await meetInstitution(ask, transact, connected.institutionId, connected.institutionName);
    const connections = await transact((scope) => listConnections(scope, connected.institutionId));
    if (connections.some(isWorking)) return;
    try {
      const finish = await connect(services, ask, transact, connected);
      await transact(async (scope) => void (await finish(scope)));
    } catch (error) {
      // It was added at the time, and its connection has been deleted since.
      if (!(error instanceof PlaidFailure) || error.code !== 'INVALID_PUBLIC_TOKEN') throw error;
    }
  },
});
