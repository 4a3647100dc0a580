/*
 * Plays the authorization step of Coinbase's OAuth with PKCE: GET shows a consent page, and POST
 * on the same path grants a code. The checked request travels through the page as its `answer` and
 * comes back in the body, so `check` runs on both occasions. The outcome, a code or an error, is
 * no HTTP redirect but a message with the address to return to, which the page's script posts to
 * the app or opens itself.
 */
import { object, string, type InferType } from 'yup';
import { COINBASE_STAND_IN_CLIENT_ID } from '../../../common/rules/signals.ts';
import type { Visit } from '../../frame/context.ts';
import { Refusal } from '../../frame/refusal.ts';
import { publicRoute, readBody, type RestRequest } from '../../frame/rest.ts';
import { grantCode, readCoinbase } from '../coinbase.ts';
import { authorizationPage, expiredPage } from './pages.ts';
import { appOrigins, readSetting } from './setting.ts';

const PATH = '/stand-in-bank/coinbase/oauth2/auth';
const APP_RETURN = 'quorvan://coinbase';
/**
 * These are joined to each origin of the app, so two origins give four web addresses beside the
 * app's own.
 */
const WEB_RETURN_PATHS = ['/oauth', '/links/oauth/coinbase'];

const requestSchema = object({
  client_id: string().required(),
  redirect_uri: string().required(),
  response_type: string().required(),
  code_challenge: string().required(),
  code_challenge_method: string().required(),
  state: string().default(''),
});

type AuthorizationRequest = InferType<typeof requestSchema>;

/** A code must reach nobody but the app, and be of no use without the verifier that only the app has. */
function check(visit: Visit, request: Partial<AuthorizationRequest>): AuthorizationRequest {
  // The GET passes its raw query, from which anything may be missing, hence the `Partial`. Only
  // `state` may be left out.
  const { client_id, redirect_uri, response_type, code_challenge, code_challenge_method, state = '' } = request;
  const returns = appOrigins(visit).flatMap((origin) => WEB_RETURN_PATHS.map((path) => origin + path));
  // The return address has to match as a whole string, so one with a query of its own or a further
  // slash is refused. A SHA-256 digest of 32 bytes takes 43 characters in unpadded base64url,
  // hence the length of the challenge.
  if (
    client_id !== COINBASE_STAND_IN_CLIENT_ID ||
    !redirect_uri ||
    ![APP_RETURN, ...returns].includes(redirect_uri) ||
    response_type !== 'code' ||
    !code_challenge ||
    !/^[\w-]{43}$/.test(code_challenge) ||
    code_challenge_method !== 'S256'
  ) {
    throw new Refusal('This authorization was not asked for by Quorvan.');
  }
  return { client_id, redirect_uri, response_type, code_challenge, code_challenge_method, state };
}

/** The message that hands an address over to the app, which would otherwise be opened. */
const returnTo = ({ redirect_uri, state }: AuthorizationRequest, answer: Record<string, string>) => ({
  provider: 'coinbase',
  type: 'redirect',
  url: `${redirect_uri}?${new URLSearchParams({ ...answer, state })}`,
});

const OPENING = [{ provider: 'coinbase', type: 'load' }];

function showPage(visit: Visit, request: RestRequest) {
  const setting = readSetting(visit, request, 'Coinbase');
  let wanted;
  try {
    wanted = check(visit, Object.fromEntries(request.query));
  } catch {
    // No return address has passed the check here, so `url` is empty. In a window of its own, the
    // script then shows the view for having left instead of opening an address.
    return expiredPage(setting, { opening: OPENING, leaving: [{ provider: 'coinbase', type: 'redirect', url: '' }] });
  }
  const institution = readCoinbase();
  const refused = [returnTo(wanted, { error: 'access_denied' })];
  const unavailable = [returnTo(wanted, { error: 'temporarily_unavailable' })];
  const steps = {
    opening: OPENING,
    leaving: refused,
    problems: {
      wrongPassword: { messages: [], leaving: refused },
      bankIsDown: { messages: [], leaving: unavailable },
    },
    answer: wanted,
  };
  return authorizationPage(setting, { institution, action: PATH, steps });
}

async function allow(visit: Visit, request: RestRequest) {
  const wanted = check(visit, readBody(request, requestSchema));
  // The code is granted together with the client, the return address and the challenge it was
  // asked for with.
  const code = await grantCode(visit, {
    clientId: wanted.client_id,
    redirectUri: wanted.redirect_uri,
    codeChallenge: wanted.code_challenge,
  });
  return { messages: [returnTo(wanted, { code })] };
}

export const authorizationRoutes = [publicRoute('GET', PATH, showPage), publicRoute('POST', PATH, allow)];
