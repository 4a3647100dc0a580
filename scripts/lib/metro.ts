import type { SpawnOptions } from 'node:child_process';
import { once } from 'node:events';
import { existsSync, readFileSync } from 'node:fs';
import { createServer } from 'node:http';
import type { AddressInfo } from 'node:net';
import { delay } from 'es-toolkit';
import { createWebApp } from '../../backend/frame/webApp.ts';
import { readSettings } from '../../backend/settings.ts';
import { findFreePort, launch, ROOT, ToolError } from './run.ts';

/** Where `npm run dev` leaves the address of its Metro. */
export const METRO_ADDRESS = '.cache/metro.txt';

/** Starts Metro, which bundles the app, on a free port. */
export async function launchMetro(options?: SpawnOptions) {
  const port = await findFreePort();
  const command = ['expo', 'start', '--localhost', '--port', String(port)];
  const child = launch(command, { NODE_OPTIONS: '--dns-result-order=ipv4first' }, options);
  return { url: `http://127.0.0.1:${port}`, child };
}

/** Whether Metro answers there, and bundles this very folder. */
async function isOurMetro(url: string) {
  const answer = await fetch(`${url}/status`).catch(() => undefined);
  return answer?.headers.get('x-react-native-project-root') === encodeURI(ROOT);
}

/** The Metro of a running `npm run dev`, or else one of our own. */
export async function findMetro(): Promise<string> {
  const left = existsSync(METRO_ADDRESS) ? readFileSync(METRO_ADDRESS, 'utf8') : '';
  if (await isOurMetro(left)) return left;

  const { url, child } = await launchMetro({ stdio: ['ignore', 'ignore', 'inherit'] });
  child.unref();
  while (!(await isOurMetro(url))) {
    if (child.exitCode !== null) throw new ToolError('Metro ended before it was ready.');
    await delay(200);
  }
  return url;
}

/** Has Metro answer as for a release, only not shrunk. */
function asRelease(source: URL): URL {
  source.searchParams.delete('lazy');
  source.searchParams.set('dev', 'false');
  source.searchParams.set('minify', 'false');
  return source;
}

/** Has Metro bundle a phone's app as its files are now, as JavaScript. */
export async function fetchPhoneBundle(metro: string, os: 'ios' | 'android'): Promise<string> {
  const engine = 'transform.engine=hermes&unstable_transformProfile=hermes-stable';
  const answer = await fetch(asRelease(new URL(`/index.ts.bundle?platform=${os}&${engine}`, metro)));
  if (!answer.ok) throw new ToolError(((await answer.json()) as { message: string }).message);
  return answer.text();
}

/**
 * Has Metro bundle the app as its files are now, with all its screens, and gives an address that serves it. The code is
 * that of a release, only neither shrunk nor split: a development build takes far longer to start, and a flow would meet
 * its warnings.
 */
export async function serveBundle(metro: string): Promise<string> {
  const page = await (await fetch(metro)).text();
  const script = /<script src="([^"]+)"/.exec(page)?.[1] ?? '';
  const source = asRelease(new URL(script, metro));
  source.searchParams.set('serializer.output', 'static');
  const answer = await fetch(source);
  if (!answer.ok) throw new ToolError(((await answer.json()) as { message: string }).message);

  const { artifacts } = (await answer.json()) as { artifacts: { type: 'js' | 'css'; source: string }[] };
  const join = (type: string) =>
    artifacts.flatMap((artifact) => (artifact.type === type ? [artifact.source] : [])).join('\n');
  const addStyles = `document.head.append(Object.assign(document.createElement('style'), { textContent: ${JSON.stringify(join('css'))} }));\n`;
  const bundle = Buffer.from(addStyles + join('js'));

  const { serve } = createWebApp(readSettings({ QUORVAN_APP_PROXY: metro }, ROOT));
  const server = createServer((request, response) => {
    if (request.url !== script) return serve(request, response);
    // To compress it for each page would take longer than to read it.
    response.writeHead(200, { 'content-type': 'text/javascript', 'cache-control': 'no-transform' }).end(bundle);
  });
  await once(server.listen(0, '127.0.0.1').unref(), 'listening');
  return `http://127.0.0.1:${(server.address() as AddressInfo).port}`;
}
