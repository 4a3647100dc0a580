import type { IncomingMessage } from 'node:http';
import { isIP } from 'node:net';
import type { Settings } from '../settings.ts';
import type { Services } from './context.ts';
import { hashToken } from './secrets.ts';

const LOOPBACK_NAMES = ['localhost', '127.0.0.1', '[::1]'];

const hostOf = (request: IncomingMessage) => URL.parse(`http://${request.headers.host ?? ''}`);

/** The address under which the caller reached the server. */
export function baseUrlOf(request: IncomingMessage, { publicUrl }: Settings) {
  const url = hostOf(request);
  return publicUrl && new URL(publicUrl).host === url?.host ? publicUrl : (url?.origin ?? '');
}

/** What a page in a sandbox, which has no origin, may ask for. Such a request brings its own proof of who sends it. */
const SANDBOXED_PATH = '/support/chat';

/**
 * Whether the request comes from the app or from no browser at all. A foreign page can point a name of its own at
 * this machine and so pass for the same origin, which is why the host's name is checked as well.
 */
export function isFromOwnApp(request: IncomingMessage, settings: Settings) {
  const url = hostOf(request);
  if (!url) return false;
  const ownNames = [...LOOPBACK_NAMES, settings.host, settings.publicUrl && new URL(settings.publicUrl).hostname];
  if (!ownNames.includes(url.hostname) && !isIP(url.hostname.replace(/^\[|\]$/g, ''))) return false;

  const { origin } = request.headers;
  if (origin === 'null' && request.url === SANDBOXED_PATH) return true;
  const loopbackOrigins = LOOPBACK_NAMES.map((name) => `http://${name}:${request.socket.localPort}`);
  return !origin || [url.origin, settings.publicUrl, ...loopbackOrigins, ...settings.allowedOrigins].includes(origin);
}

/** Lets a page that was opened with the key be opened again without it. The cookie reaches no other path. */
export const keepMachineKey = (machineKey: string, path: string) =>
  `machineKey=${machineKey}; Path=${path}; HttpOnly; SameSite=Strict`;

function bringsKey(request: IncomingMessage, machineKey: string) {
  const given = [
    URL.parse(`http://localhost${request.url}`)?.searchParams.get('key'),
    /(?:^|; )machineKey=([^;]*)/.exec(request.headers.cookie ?? '')?.[1],
  ];
  return given.some((key) => key && hashToken(key) === hashToken(machineKey));
}

/**
 * Whether the request was made on this machine, and not merely passed on by a proxy that runs on it. Not every proxy
 * says that it is one, so a server that others can reach asks for its key too.
 */
export function isFromThisMachine(request: IncomingMessage, { settings, machineKey }: Services) {
  const { forwarded, 'x-forwarded-for': forwardedFor } = request.headers;
  const { remoteAddress, localAddress } = request.socket;
  return (
    remoteAddress === localAddress &&
    [...LOOPBACK_NAMES, settings.host].includes(hostOf(request)?.hostname ?? '') &&
    !forwarded &&
    !forwardedFor &&
    (!machineKey || bringsKey(request, machineKey))
  );
}
