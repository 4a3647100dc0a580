import { once } from 'node:events';
import { createServer } from 'node:http';
import type { AddressInfo } from 'node:net';
import { availableParallelism } from 'node:os';
import { join } from 'node:path';
import { parseArgs } from 'node:util';
import { chromium } from '@playwright/test';
import sirv from 'sirv';
import { generate } from './generate.ts';
import { findBrowser } from './lib/browser.ts';
import { buildCatalogue, CATALOGUE_DIR } from './lib/build.ts';
import { prepareGallery, writeGallery } from './lib/gallery.ts';
import { main } from './lib/run.ts';
import { openCatalogue } from './lib/storyCamera.ts';

const { values: options, positionals } = parseArgs({
  allowPositionals: true,
  options: { built: { type: 'boolean' }, light: { type: 'boolean' }, dark: { type: 'boolean' } },
});
const wanted = new RegExp(positionals[0] ?? '', 'i');
const themes = (['light', 'dark'] as const).filter((theme) => options[theme] ?? !(options.light ?? options.dark));

/** A page shows this many stories, then a fresh one takes over: the same split, and so the same pictures, on any machine. */
const STORIES_PER_PAGE = 30;
const PAGES_AT_ONCE = Number(process.env.QUORVAN_PICTURE_PAGES ?? Math.ceil(availableParallelism() / 2));

async function serveCatalogue(): Promise<string> {
  if (!options.built) {
    await generate();
    await buildCatalogue();
  }
  const server = createServer(sirv(CATALOGUE_DIR)).listen(0, '127.0.0.1').unref();
  await once(server, 'listening');
  return `http://127.0.0.1:${(server.address() as AddressInfo).port}`;
}

await main(async () => {
  const url = process.env.QUORVAN_CATALOGUE_URL ?? (await serveCatalogue());
  const folder = prepareGallery('stories');
  const browser = await chromium.launch({ executablePath: await findBrowser() });

  const index = await openCatalogue(browser, url, 'light');
  const ids = (await index.listStories()).filter((id) => wanted.test(id));
  const findings = index.loadErrors.map((error) => `while loading: ${error}`);
  if (ids.length === 0) findings.push(`No story is named ${wanted}.`);
  await index.close();

  const batches = themes.flatMap((theme) =>
    [...Map.groupBy(ids, (_, at) => Math.floor(at / STORIES_PER_PAGE)).values()].map((batch) => ({ theme, batch })),
  );

  async function work() {
    for (let next = batches.shift(); next; next = batches.shift()) {
      let catalogue: typeof index | undefined;
      for (const id of next.batch) {
        catalogue ??= await openCatalogue(browser, url, next.theme);
        const file = join(folder, `${id}.${next.theme === 'light' ? '1-light' : '2-dark'}.png`);
        const { problems, leavesTraces } = await catalogue.photograph(id, file);
        findings.push(...problems.map((problem) => `${id} (${next.theme}): ${problem}`));
        if (leavesTraces) catalogue = void (await catalogue.close());
      }
      await catalogue?.close();
    }
  }
  await Promise.all(Array.from({ length: PAGES_AT_ONCE }, work));
  await browser.close();

  for (const finding of findings) console.error(finding);
  console.log(`${ids.length} stories, ${findings.length} findings. The pictures are at ${writeGallery(folder)}`);
  process.exitCode = findings.length > 0 ? 1 : 0;
});
