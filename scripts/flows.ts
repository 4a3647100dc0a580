import { buildCatalogueIfStale } from './lib/build.ts';
import { runOnBuild } from './lib/playwright.ts';
import { main } from './lib/run.ts';

const options = process.argv.slice(2);
const places = options.filter((option) => option.startsWith('e2e'));

// The navigation layer's flows run on a story's trial screens, which the app itself does not carry.
const needsCatalogue = places.length === 0 || places.some((place) => /^e2e(\/app)?\/?$|navigationLayer/.test(place));

await main(async () => {
  if (needsCatalogue) await buildCatalogueIfStale();
  await runOnBuild('flows', options);
});
