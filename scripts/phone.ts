import { once } from 'node:events';
import { globSync, readFileSync } from 'node:fs';
import { availableParallelism } from 'node:os';
import { join } from 'node:path';
import { parseArgs } from 'node:util';
import { Worker } from 'node:worker_threads';
import { mapValues } from 'es-toolkit';
import { createHousehold } from '../e2e/testing/fixtures.ts';
import { startServer, type Server } from '../e2e/testing/server.ts';
import { generate } from './generate.ts';
import { PHONES_DIR } from './lib/build.ts';
import { prepareGallery, writeGallery } from './lib/gallery.ts';
import { fetchPhoneBundle, findMetro } from './lib/metro.ts';
import { main } from './lib/run.ts';
import { tellStep } from './lib/tellStep.ts';
import { openCamera } from './phone/camera.ts';
import { LOOKS, type Look } from './phone/phones.ts';
import type { Visit, VisitedScreen } from './phone/visitScreens.ts';

const { values: options, positionals } = parseArgs({
  allowPositionals: true,
  options: { built: { type: 'boolean' }, light: { type: 'boolean' } },
});
const [name = ''] = positionals;
const looks = Object.entries(LOOKS).filter(([, { isDark }]) => !(isDark && options.light));
const PHONES_AT_ONCE = Math.ceil(availableParallelism() / 2);

/** Between them, these meet nearly all that goes wrong on any. */
const MOST_TELLING = ['iphone', 'small-android-large-text'];

/** How many presses to go on from each screen's address. */
function getDepth(phone: string) {
  // What goes wrong in the dark does so in the light.
  if (LOOKS[phone]?.isDark) return 0;
  if (options.light) return MOST_TELLING.includes(phone) ? 1 : 0;
  return name ? 1 : 3;
}

type Bundles = Record<Look['os'], string>;

function readBundles(): Bundles {
  const read = (os: string) => {
    const [file = ''] = globSync(`_expo/static/js/${os}/*.js`, { cwd: PHONES_DIR });
    return readFileSync(join(PHONES_DIR, file), 'utf8');
  };
  return { ios: read('ios'), android: read('android') };
}

async function bundleCode(): Promise<Bundles> {
  const bundles = { ios: '', android: '' };
  await tellStep('Bundling the app', async () => {
    await generate();
    const metro = await findMetro();
    const fetchBundle = async (os: Look['os']) => void (bundles[os] = await fetchPhoneBundle(metro, os));
    await Promise.all([fetchBundle('ios'), fetchBundle('android')]);
  });
  return bundles;
}

/** What a sign-in leaves on the phone. */
async function signIn(server: Server, phone: string): Promise<Record<string, string>> {
  const { user } = await createHousehold(server, { sample: true, transactions: 300, likeness: phone });
  const { token, ...member } = user;
  const slices = {
    user: member,
    appSettings: { isLocalAuthenticationEnabled: false },
    _persist: { version: 2, rehydrated: true },
  };
  return { userToken: token, 'persist:root': JSON.stringify(mapValues(slices, (slice) => JSON.stringify(slice))) };
}

await main(async () => {
  const bundles = options.built ? readBundles() : await bundleCode();
  const server = await startServer();
  const folder = prepareGallery('phone');
  const camera = await openCamera();
  /** Each problem with the screens that have it. */
  const problems = new Map<string, string[]>();
  let count = 0;

  async function visit(phone: string, look: Look) {
    const visit: Visit = {
      look,
      name,
      depth: getDepth(phone),
      bundle: bundles[look.os],
      serverUrl: server.url,
      storage: await signIn(server, phone),
    };
    const worker = new Worker(new URL('phone/visitScreens.ts', import.meta.url), { workerData: visit });
    worker.on('message', ({ path, problems: found, drawing }: VisitedScreen) => {
      for (const problem of found) problems.set(problem, [...(problems.get(problem) ?? []), `${path} (${phone})`]);
      if (!drawing) return;
      count += 1;
      void camera.photograph(drawing, look, join(folder, `${path.replaceAll(/\W+/g, '-')}.${phone}.png`));
    });
    await once(worker, 'exit');
  }

  const waiting = [...looks];
  async function work() {
    for (let next = waiting.shift(); next; next = waiting.shift()) await visit(...next);
  }
  await Promise.all(Array.from({ length: PHONES_AT_ONCE }, work));
  await camera.close();
  await server.stop();

  for (const [problem, screens] of problems) console.log(`- ${problem}\n    ${screens.join(', ')}`);
  console.log(`${count} pictures, ${problems.size} problems. The pictures are at ${writeGallery(folder)}`);
  process.exitCode = problems.size > 0 ? 1 : 0;
});
