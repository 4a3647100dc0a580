import { mkdirSync, readdirSync, rmSync, writeFileSync } from 'node:fs';
import { tmpdir } from 'node:os';
import { join } from 'node:path';
import { pathToFileURL } from 'node:url';

/** A folder outside the repository, emptied of earlier pictures. */
export function prepareGallery(name: string): string {
  const folder = process.env.QUORVAN_PICTURES_DIR ?? join(tmpdir(), `quorvan-${name}`);
  mkdirSync(folder, { recursive: true });
  for (const file of listPictures(folder)) rmSync(join(folder, file));
  return folder;
}

const listPictures = (folder: string) => readdirSync(folder).filter((file) => file.endsWith('.png'));

/** Puts the pictures on one page, a row for each name before the first dot, and gives the page's address. */
export function writeGallery(folder: string): string {
  const rows = Map.groupBy(listPictures(folder).sort(), (file) => file.split('.')[0]);
  const sections = [...rows].map(([name, files]) => {
    const pictures = files.map((file) => `<img loading="lazy" alt="${file}" src="${encodeURIComponent(file)}">`);
    return `<section><h2>${name}</h2><div>${pictures.join('')}</div></section>`;
  });
  const page = join(folder, 'index.html');
  writeFileSync(
    page,
    `<!doctype html><meta charset="utf-8"><title>Quorvan pictures</title>
<style>
  body { margin: 24px; font: 14px system-ui; background: #888; color: #fff }
  div { display: flex; gap: 16px; align-items: flex-start; overflow-x: auto }
</style>
${sections.join('\n')}`,
  );
  return pathToFileURL(page).href;
}
