/*
 * Photographs the catalogue's stories in the light and dark themes, and exits with 1 if there was
 * any finding. It uses a catalogue that already runs at a given address, or serves the built one
 * itself, lists the stories that match the pattern, and cuts them into batches that several
 * workers take from one shared queue. Load errors, problems in a story and, with `--twice`,
 * pictures that differ between two takes all go through `report`, whose count decides the exit
 * code.
 */
import { once } from 'node:events';
import { writeFileSync } from 'node:fs';
import { createServer } from 'node:http';
import type { AddressInfo } from 'node:net';
import { availableParallelism } from 'node:os';
import { basename, join } from 'node:path';
import { parseArgs } from 'node:util';
import { chromium, type Browser } from '@playwright/test';
import sirv from 'sirv';
import { readIllustration } from '../backend/pictures/illustrations.ts';
import { generate } from './generate.ts';
import { findBrowser } from './lib/browser.ts';
import { buildCatalogue, CATALOGUE_DIR } from './lib/build.ts';
import { prepareGallery, writeGallery } from './lib/gallery.ts';
import { main } from './lib/run.ts';
import { BROWSER_FLAGS, openCatalogue } from './lib/storyCamera.ts';

type Theme = 'light' | 'dark';

const { values: options, positionals } = parseArgs({
  allowPositionals: true,
  options: {
    built: { type: 'boolean' },
    light: { type: 'boolean' },
    dark: { type: 'boolean' },
    twice: { type: 'boolean' },
  },
});
/**
 * Without an argument the pattern is empty and matches every story.
 */
const wanted = new RegExp(positionals[0] ?? '', 'i');
/**
 * With neither option, both themes are taken. With `--dark` alone, light is undefined and falls
 * back to `!true`, so it is left out.
 */
const themes = (['light', 'dark'] as const).filter((theme) => options[theme] ?? !(options.light ?? options.dark));

/** A page shows this many stories, then a fresh one takes over: the same split, and so the same pictures, on any machine. */
const STORIES_PER_PAGE = 30;
/**
 * Sets only how many batches run at once, not how stories are split. By default it is half the
 * available parallelism, rounded up: 5 gives 3.
 */
const PAGES_AT_ONCE = Number(process.env.QUORVAN_PICTURE_PAGES ?? Math.ceil(availableParallelism() / 2));

async function serveCatalogue(): Promise<string> {
  if (!options.built) {
    await generate();
    await buildCatalogue();
  }
  const serveFile = sirv(CATALOGUE_DIR);
  const server = createServer((request, response) => {
    // The household server's drawings, which the app takes from its API.
    const drawing = readIllustration(basename(request.url ?? ''));
    if (drawing) response.setHeader('content-type', 'image/svg+xml').end(drawing);
    else serveFile(request, response);
  });
  // Port 0 lets the system pick a free port, which can be read only once the server listens.
  // `unref` keeps the open server from holding up the end of the run.
  server.listen(0, '127.0.0.1').unref();
  await once(server, 'listening');
  return `http://127.0.0.1:${(server.address() as AddressInfo).port}`;
}

/**
 * Takes the stories in order on one page, which is reused until a story leaves traces. Then it is
 * closed and the variable set back to undefined, so that `??=` opens a fresh page if another story
 * follows.
 */
async function photographBatch(browser: Browser, url: string, theme: Theme, ids: string[]) {
  const shots = [];
  let catalogue: Awaited<ReturnType<typeof openCatalogue>> | undefined;
  for (const id of ids) {
    catalogue ??= await openCatalogue(browser, url, theme);
    const shot = await catalogue.photograph(id);
    shots.push({ id, ...shot });
    if (shot.leavesTraces) catalogue = void (await catalogue.close());
  }
  await catalogue?.close();
  return shots;
}

await main(async () => {
  const url = process.env.QUORVAN_CATALOGUE_URL ?? (await serveCatalogue());
  const folder = prepareGallery('stories');
  const browser = await chromium.launch({ executablePath: await findBrowser(), args: BROWSER_FLAGS });

  let findings = 0;
  function report(finding: string) {
    findings += 1;
    console.error(finding);
  }

  const index = await openCatalogue(browser, url, 'light');
  const ids = (await index.listStories()).filter((id) => wanted.test(id));
  for (const error of index.loadErrors) report(`while loading: ${error}`);
  if (ids.length === 0) report(`No story is named ${wanted}.`);
  await index.close();

  // A batch holds one theme. Of 70 stories, each theme gets batches of 30, 30 and 10.
  const batches = themes.flatMap((theme) =>
    [...Map.groupBy(ids, (_, at) => Math.floor(at / STORIES_PER_PAGE)).values()].map((batch) => ({ theme, batch })),
  );

  // Workers share the array. Nothing is awaited between taking a batch and testing it, so no two
  // workers get the same one.
  async function work() {
    for (let next = batches.shift(); next; next = batches.shift()) {
      const { theme, batch } = next;
      const shots = await photographBatch(browser, url, theme, batch);
      // The second take starts from a fresh page and keeps the order of the first, so the two can
      // be matched by index.
      const retakes = options.twice ? await photographBatch(browser, url, theme, batch) : [];

      for (const [at, { id, picture, isStill, problems }] of shots.entries()) {
        const name = join(folder, `${id}.${theme === 'light' ? '1-light' : '2-dark'}`);
        writeFileSync(`${name}.png`, picture);
        const retake = retakes[at];
        // The set reports a problem once when both takes show it.
        for (const problem of new Set([...problems, ...(retake?.problems ?? [])]))
          report(`${id} (${theme}): ${problem}`);

        // A story that isn't still may differ from one take to the next, so only still ones are
        // compared, byte by byte.
        if (isStill && retake && !retake.picture.equals(picture)) {
          writeFileSync(`${name}-again.png`, retake.picture);
          report(`${id} (${theme}): looks different the second time`);
        }
      }
    }
  }
  await Promise.all(Array.from({ length: PAGES_AT_ONCE }, work));
  await browser.close();

  console.log(`${ids.length} stories, ${findings} findings. The pictures are at ${writeGallery(folder)}`);
  process.exitCode = findings > 0 ? 1 : 0;
});
