import { array, object, string } from 'yup';
import { listAccounts } from '../../accounts/accounts.ts';
import type { Scope, Visit } from '../../frame/context.ts';
import { found, Refusal } from '../../frame/refusal.ts';
import { publicRoute, readBody, type RestRequest } from '../../frame/rest.ts';
import { findInstitution, idAtProvider, INSTITUTIONS, type Institution } from '../../institutions/institutions.ts';
import { listOfferedAccounts } from '../../refresh/standIn/offeredAccounts.ts';
import { findOpenSession, finishSession, requireConnectable, type ConnectSession } from '../sessions.ts';
import { voiceOf, type PageProvider, type Visitor } from './messages.ts';
import { accountsPage, expiredPage, institutionsPage, repairPage } from './pages.ts';
import { readSetting } from './setting.ts';

export const STAND_IN_PATH = '/stand-in-bank';

/**
 * The key may be `undefined` because a route parameter may be; a provider that is not listed is
 * left to `found`.
 */
const PROVIDERS = new Map<string | undefined, { provider: PageProvider; name: string }>([
  ['plaid', { provider: 'PLAID', name: 'Plaid' }],
  ['finicity', { provider: 'FINICITY', name: 'Finicity' }],
  ['mx', { provider: 'MX', name: 'MX' }],
]);

/**
 * An institution that the session does not name must have been chosen on the page, which is how
 * `hasSearched` is told. Without a session, the id is empty and the visitor has neither
 * institution nor repair.
 */
const toVisitor = (provider: PageProvider, session?: ConnectSession, institution?: Institution | null): Visitor => ({
  sessionId: session?.id ?? '',
  isRepair: Boolean(session?.credentialId),
  hasSearched: Boolean(institution && !session?.institutionId),
  institution: institution
    ? { name: institution.name, providerId: idAtProvider(institution, provider) ?? '' }
    : undefined,
});

/**
 * The messages for every turn the visit can take are written ahead, so a problem can be played
 * through without a request. Those for success are missing here, since they need the public token.
 */
function describeSteps(provider: PageProvider, visitor: Visitor) {
  const voice = voiceOf(provider);
  const describeProblem = (problem: 'wrongPassword' | 'bankIsDown') => ({
    messages: voice.onProblem(visitor, problem),
    leaving: voice.onLeave(visitor, problem),
  });
  return {
    opening: voice.onOpen(visitor),
    leaving: voice.onLeave(visitor),
    problems: { wrongPassword: describeProblem('wrongPassword'), bankIsDown: describeProblem('bankIsDown') },
  };
}

const listRepaired = async (scope: Scope, credentialId: string) =>
  (await listAccounts(scope)).filter((account) => account.credentialId === credentialId);

async function showPage(visit: Visit, request: RestRequest) {
  const { params, query } = request;
  const { provider, name } = found(PROVIDERS.get(params.provider), 'page');
  const setting = readSetting(visit, request, name);
  const token = query.get('token') ?? '';
  const opened = await findOpenSession(visit, provider, token);
  // Without a session, the page still gets the provider's messages for leaving, so its close
  // button can tell the app.
  if (!opened) return expiredPage(setting, describeSteps(provider, toVisitor(provider)));

  const { session, scope } = opened;
  // The session's institution comes first, so the query counts only where the visit began without
  // one.
  const institution = findInstitution(session.institutionId ?? query.get('institution'));
  const steps = describeSteps(provider, toVisitor(provider, session, institution));
  const answer = { token, institutionId: institution?.id };
  const action = `${STAND_IN_PATH}/${params.provider}`;
  // This has to be asked before the plain case below, which would offer new accounts for a
  // connection that already has its own.
  if (institution && session.credentialId) {
    const accounts = await listRepaired(scope, session.credentialId);
    return repairPage(setting, { institution, action, steps: { ...steps, answer } }, accounts);
  }
  if (institution) {
    requireConnectable(institution, provider);
    const accounts = await listOfferedAccounts(scope, institution);
    return accountsPage(setting, { institution, action, steps: { ...steps, answer } }, accounts);
  }
  const choices = INSTITUTIONS.filter(({ dataProviders, isClosed }) => dataProviders.includes(provider) && !isClosed);
  // An address that begins with `?` keeps the path and replaces the whole query. The token, the
  // app and the theme have to be repeated, as the next page starts from its address alone. The
  // theme is added only if set, since `URLSearchParams` would write the word "undefined".
  const urlFor = ({ id }: Institution) =>
    `?${new URLSearchParams({ token, institution: id, app: setting.app, ...(setting.theme && { theme: setting.theme }) })}`;
  return institutionsPage(
    setting,
    steps,
    choices.map((choice) => ({ institution: choice, url: urlFor(choice) })),
  );
}

/**
 * The reconnect page has nothing to tick and posts `accounts` as an empty list.
 */
const answerSchema = object({
  token: string().required(),
  institutionId: string().required(),
  accounts: array(string().required()).max(100).required(),
});

/** The person connects the ticked accounts. Nothing is added before the app exchanges the session. */
async function finish(visit: Visit, request: RestRequest) {
  const { provider } = found(PROVIDERS.get(request.params.provider), 'page');
  const { token, institutionId, accounts: ticked } = readBody(request, answerSchema);
  const opened = await findOpenSession(visit, provider, token);
  if (!opened) throw new Refusal('This visit is over. Close this page, and start again from Quorvan.');

  const { session, scope } = opened;
  // As when the page was shown, the posted institution counts only if the session has none.
  const institution = found(findInstitution(session.institutionId ?? institutionId), 'institution');
  // A repair skips this check, so a connection can be renewed even where a new one would be
  // refused.
  if (!session.credentialId) requireConnectable(institution, provider);
  // The filter runs over what is offered, not over what was ticked, so unknown products drop out
  // and repeated ones count once. With checking and savings offered, an answer of savings, savings
  // and loan gives one savings account.
  const accounts = session.credentialId
    ? []
    : (await listOfferedAccounts(scope, institution)).filter(({ product }) => ticked.includes(product));
  // For a repair, an empty list is the normal case, and `finishSession` then gets no products.
  if (!session.credentialId && accounts.length === 0) throw new Refusal('Please choose at least one account.');

  const products = accounts.map(({ product }) => product);
  const publicToken = await finishSession(scope, session, institution, products);
  // The id joins institution and product, so the same choice has the same id on each visit.
  const linked = accounts.map(({ product, name, mask, traits }) => {
    return { id: `${institution.id}-${product}`, name, mask, type: traits.type, subtype: traits.subtype };
  });
  return { messages: voiceOf(provider).onFinish(toVisitor(provider, session, institution), linked, publicToken) };
}

export const pageRoutes = [
  publicRoute('GET', `${STAND_IN_PATH}/:provider`, showPage),
  publicRoute('POST', `${STAND_IN_PATH}/:provider`, finish),
];
