import { buildCatalogueIfStale } from './lib/build.ts';
import { runOnBuild } from './lib/playwright.ts';
import { main } from './lib/run.ts';

const options = process.argv.slice(2);
const files = options.filter((option) => option.endsWith('.spec.ts'));

// The navigation layer's flows run on a story's trial screens, which the app itself does not carry.
const needsCatalogue = files.length === 0 || files.some((file) => file.includes('navigationLayer'));

await main(async () => {
  if (needsCatalogue) await buildCatalogueIfStale();
  await runOnBuild('flows', options);
});
