import type { IncomingMessage } from 'node:http';
import { isIP } from 'node:net';
import { isLoopback, type Settings } from '../settings.ts';
import type { Services } from './context.ts';
import { localUrl } from './ownAddress.ts';
import { hashToken } from './secrets.ts';

const LOOPBACK_NAMES = ['localhost', '127.0.0.1', '[::1]'];

/** The names by which this machine opens the server, written as addresses write them. */
const localNames = ({ host, port }: Settings) => [...LOOPBACK_NAMES, URL.parse(localUrl(host, port))?.hostname];

const hostOf = (request: IncomingMessage) => URL.parse(`http://${request.headers.host ?? ''}`);

/**
 * The address under which the caller reached the server. A proxy may put another host into the request, so with a public
 * address that one holds, except for a page that shows by its own address that it came past the proxy.
 */
export function baseUrlOf(request: IncomingMessage, { publicUrl }: Settings) {
  const { origin, referer = '' } = request.headers;
  const page = URL.parse(origin ?? referer);
  const reached = hostOf(request)?.origin ?? '';
  const isPastProxy = page && (page.origin === reached || isLoopback(page.hostname));
  return publicUrl && !isPastProxy ? publicUrl : reached;
}

/** What a page in a sandbox, which has no origin, may ask for. Such a request brings its own proof of who sends it. */
const SANDBOXED_PATH = '/support/chat';

/**
 * Why a request is refused that a foreign page may have sent, in words for whoever runs the server. Such a page can point a
 * name of its own at this machine and so pass for the same origin, which is why the host's name is checked as well.
 */
export function refuseForeign(request: IncomingMessage, settings: Settings) {
  const url = hostOf(request);
  if (!url) return 'This server answers its own app only.';
  const ownNames = [...localNames(settings), settings.publicUrl && new URL(settings.publicUrl).hostname];
  if (!ownNames.includes(url.hostname) && !isIP(url.hostname.replace(/^\[|\]$/g, ''))) {
    return `This server doesn't know itself as "${url.hostname}". If it is yours, open it by its IP address, or start it with QUORVAN_PUBLIC_URL set to the address that you opened.`;
  }

  const { origin } = request.headers;
  if (origin === 'null' && request.url === SANDBOXED_PATH) return undefined;
  const loopbackOrigins = LOOPBACK_NAMES.map((name) => `http://${name}:${request.socket.localPort}`);
  const ownOrigins = [url.origin, settings.publicUrl, ...loopbackOrigins, ...settings.allowedOrigins];
  if (!origin || ownOrigins.includes(origin)) return undefined;
  return `This server doesn't answer pages of ${origin}. If that is its own address, start it with QUORVAN_PUBLIC_URL=${origin}.`;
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
  const name = hostOf(request)?.hostname;
  return (
    remoteAddress === localAddress &&
    name !== undefined &&
    localNames(settings).includes(name) &&
    !forwarded &&
    !forwardedFor &&
    (!machineKey || bringsKey(request, machineKey))
  );
}
