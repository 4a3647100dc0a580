import { createHash } from 'node:crypto';
import { existsSync, globSync, readFileSync, rmSync, statSync, writeFileSync } from 'node:fs';
import { join } from 'node:path';
import { brotliCompressSync, constants } from 'node:zlib';
import { generate } from '../generate.ts';
import { compileAhead } from './compileAhead.ts';
import { mergeChunks } from './mergeChunks.ts';
import { writeNotices } from './notices.ts';
import { ROOT, run } from './run.ts';
import { tellStep } from './tellStep.ts';

export const WEB_DIR = join(ROOT, 'dist', 'web');
export const CATALOGUE_DIR = join(ROOT, 'dist', 'catalogue');

const STAMP = join(ROOT, 'dist', 'web.stamp');
const CATALOGUE_STAMP = join(ROOT, 'dist', 'catalogue.stamp');
const INPUTS = ['{src,common,assets,scripts}/**/*.*', '*.{js,json,ts}', '.env'];

/** Takes about a quarter off what the browser loads first. */
const TREE_SHAKING = { EXPO_UNSTABLE_METRO_OPTIMIZE_GRAPH: '1', EXPO_UNSTABLE_TREE_SHAKING: '1' };

/** Leaves the notices of the bundled libraries beside the app. */
async function bundle(outputDir: string, options: string[], env?: Record<string, string>): Promise<void> {
  const list = `${outputDir}.files.json`;
  await run(['expo', 'export', '--output-dir', outputDir, ...options], { ...env, QUORVAN_BUNDLED_FILES: list });
  writeNotices(JSON.parse(readFileSync(list, 'utf8')) as string[], join(outputDir, 'notices.txt'));
  rmSync(list);
}

/** Changes whenever a file or a setting that goes into the web app does. */
function fingerprint(): string {
  const files = globSync(INPUTS, { cwd: ROOT, exclude: ['**/generated/**'] }).sort();
  const states = files.map((file) => [file, statSync(join(ROOT, file)).mtimeMs]);
  const settings = Object.entries(process.env).filter(([name]) => name.startsWith('EXPO_PUBLIC_'));
  return createHash('sha256')
    .update(JSON.stringify([states, settings]))
    .digest('hex');
}

/** The server sends a `.br` beside a file as it is, instead of compressing megabytes while the page waits. */
function compressWeb(): void {
  // The two levels above this one take many times as long.
  const params = { [constants.BROTLI_PARAM_QUALITY]: 9 };
  for (const name of globSync('**/*.{js,css}', { cwd: WEB_DIR })) {
    const file = join(WEB_DIR, name);
    writeFileSync(`${file}.br`, brotliCompressSync(readFileSync(file), { params }));
  }
}

type Step = (name: string, work: () => unknown) => Promise<unknown>;

export async function buildWeb(step: Step = async (_, work) => await work()): Promise<void> {
  const stamp = fingerprint();
  await step('Bundling the app', () => bundle(WEB_DIR, ['--platform', 'web'], TREE_SHAKING));
  await step('Compressing it for the browser', () => {
    compileAhead(WEB_DIR, mergeChunks(WEB_DIR));
    compressWeb();
  });
  writeFileSync(STAMP, stamp);
}

export async function buildWebIfStale(): Promise<void> {
  const isBuilt = existsSync(STAMP) && existsSync(join(WEB_DIR, 'index.html'));
  if (isBuilt && readFileSync(STAMP, 'utf8') === fingerprint()) return;
  console.log('Building the web app, which takes a few minutes the first time and is kept until the code changes:');
  await tellStep('Writing types, styles and icons', () => generate());
  await buildWeb(tellStep);
}

export const buildPhones = () => bundle(join(ROOT, 'dist', 'phones'), ['--platform', 'android', '--platform', 'ios']);

/** A development build, so that React's warnings reach the picture run. */
export async function buildCatalogue(): Promise<void> {
  const stamp = fingerprint();
  await bundle(CATALOGUE_DIR, ['--platform', 'web', '--dev', '--no-minify'], { EXPO_PUBLIC_STORYBOOK: '1' });
  writeFileSync(CATALOGUE_STAMP, stamp);
}

export async function buildCatalogueIfStale(): Promise<void> {
  if (existsSync(CATALOGUE_STAMP) && readFileSync(CATALOGUE_STAMP, 'utf8') === fingerprint()) return;
  await generate();
  await buildCatalogue();
}
