/*
 * Sets up a gallery folder, hands its path to the Playwright run through an environment variable,
 * then writes the gallery.
 */
import { prepareGallery, writeGallery } from './lib/gallery.ts';
import { runOnCode } from './lib/playwright.ts';
import { main } from './lib/run.ts';

await main(async () => {
  const [name] = process.argv.slice(2);
  const folder = prepareGallery('pictures');
  await runOnCode('pictures', name ? ['--grep', name] : [], { QUORVAN_PICTURES_DIR: folder });
  console.log(`The pictures are at ${writeGallery(folder)}`);
});
