/*
 * Loads one JavaScript bundle per system, then starts one server, a picture folder and a camera
 * that all phones share. Each look is visited in a worker thread of its own, and all of them run
 * at once. A worker's messages are gathered here into shared sets, a map of problems and a count,
 * and its drawings go on to the camera. Only when every worker has exited are the camera and the
 * server closed and the results printed. Any problem makes the exit code 1.
 */
import { once } from 'node:events';
import { globSync, readFileSync } from 'node:fs';
import { join } from 'node:path';
import { parseArgs } from 'node:util';
import { Worker } from 'node:worker_threads';
import { startServer } from '../e2e/testing/server.ts';
import { generate } from './generate.ts';
import { PHONES_DIR } from './lib/build.ts';
import { prepareGallery, writeGallery } from './lib/gallery.ts';
import { fetchPhoneBundle, findMetro } from './lib/metro.ts';
import { main } from './lib/run.ts';
import { tellStep } from './lib/tellStep.ts';
import { openCamera } from './phone/camera.ts';
import { LOOKS, type Look } from './phone/phones.ts';
import { signIn } from './phone/signIn.ts';
import type { Visit, VisitedScreen } from './phone/visitScreens.ts';

const { values: options, positionals } = parseArgs({
  allowPositionals: true,
  options: { built: { type: 'boolean' }, light: { type: 'boolean' } },
});
/**
 * Without an argument this is empty, which counts as no name where DEPTH is chosen.
 */
const [name = ''] = positionals;
const looks = Object.entries(LOOKS).filter(([, { isDark }]) => !(isDark && options.light));

/** Their buttons are pressed. Between them, these two meet nearly all that goes wrong on any. */
const PRESSED = ['iphone', 'small-android-large-text'];
/** How many presses to go on from there. */
const DEPTH = options.light || name ? 1 : 3;

type Bundles = Record<Look['os'], string>;

function readBundles(): Bundles {
  const read = (os: string) => {
    // Without a build nothing matches, and the read below fails on the folder's own path.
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
    // The step hands back no result, so each fetch puts its bundle into the object outside.
    const fetchBundle = async (os: Look['os']) => void (bundles[os] = await fetchPhoneBundle(metro, os));
    await Promise.all([fetchBundle('ios'), fetchBundle('android')]);
  });
  return bundles;
}

await main(async () => {
  const bundles = options.built ? readBundles() : await bundleCode();
  const server = await startServer();
  const folder = prepareGallery('phone');
  const camera = await openCamera();
  /** Each problem with the screens that have it. */
  const problems = new Map<string, string[]>();
  const seen = new Set<string>();
  const left = new Set<string>();
  let count = 0;

  async function visit(phone: string, look: Look) {
    // In a plain run "iphone" gets depth 3, with `--light` or a name 1, and a phone outside
    // PRESSED 0.
    const visit: Visit = {
      look,
      name,
      depth: PRESSED.includes(phone) ? DEPTH : 0,
      bundle: bundles[look.os],
      serverUrl: server.url,
      storage: await signIn(server, phone),
    };
    const worker = new Worker(new URL('phone/visitScreens.ts', import.meta.url), { workerData: visit });
    worker.on('message', ({ path, problems: found, drawing, left: unseen = [] }: VisitedScreen) => {
      seen.add(path);
      for (const other of unseen) left.add(other);
      // The problem's text is the key, so one that several screens share counts once.
      for (const problem of found) problems.set(problem, [...(problems.get(problem) ?? []), `${path} (${phone})`]);
      if (!drawing) return;
      count += 1;
      // A path such as "/a/b?c=1" becomes "-a-b-c-1", and the phone's name keeps the pictures of
      // one screen apart.
      void camera.photograph(drawing, look, join(folder, `${path.replaceAll(/\W+/g, '-')}.${phone}.png`));
    });
    // This also rejects when the worker throws, which ends the whole run through `main`.
    await once(worker, 'exit');
  }

  await Promise.all(looks.map(([phone, look]) => visit(phone, look)));
  await camera.close();
  await server.stop();

  for (const [problem, screens] of problems) console.log(`- ${problem}\n    ${screens.join(', ')}`);
  // Compared only now, since one phone may have come to what another left.
  const unseen = [...left].filter((path) => !seen.has(path));
  if (unseen.length > 0) console.log(`No phone came to these ${unseen.length}:\n    ${unseen.join(', ')}`);
  console.log(`${count} pictures, ${problems.size} problems. The pictures are at ${writeGallery(folder)}`);
  process.exitCode = problems.size > 0 ? 1 : 0;
});
