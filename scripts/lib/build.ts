import { createHash } from 'node:crypto';
import { cpSync, existsSync, globSync, readFileSync, renameSync, rmSync, statSync, writeFileSync } from 'node:fs';
import { join } from 'node:path';
import { promisify } from 'node:util';
import { brotliCompress } from 'node:zlib';
import { generate } from '../generate.ts';
import { compileAhead } from './compileAhead.ts';
import { mergeChunks } from './mergeChunks.ts';
import { writeNotices } from './notices.ts';
import { ROOT, run } from './run.ts';
import { tellStep } from './tellStep.ts';

export const WEB_DIR = join(ROOT, 'dist', 'web');
export const PHONES_DIR = join(ROOT, 'dist', 'phones');
export const CATALOGUE_DIR = join(ROOT, 'dist', 'catalogue');

/** Where a build is made, so that the last one is served until then. */
const NEXT_WEB_DIR = join(ROOT, 'dist', 'web.next');
const LAST_WEB_DIR = join(ROOT, 'dist', 'web.last');
/** Which files came with the last build, and not from the one before it. */
const OWN_FILES = join(ROOT, 'dist', 'web.own.json');
const STAMP = join(ROOT, 'dist', 'web.stamp');
const CATALOGUE_STAMP = join(ROOT, 'dist', 'catalogue.stamp');
const INPUTS = ['{src,common,assets,scripts}/**/*.*', '*.{js,json,ts}'];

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
  // With those of `.env`, whose other lines are the server's alone.
  const settings = Object.entries(process.env).filter(([name]) => name.startsWith('EXPO_PUBLIC_'));
  return createHash('sha256')
    .update(JSON.stringify([states, settings]))
    .digest('hex');
}

const compress = promisify(brotliCompress);

/**
 * The server sends a `.br` beside a file as it is, instead of compressing megabytes while the page waits. The highest
 * level, which is the usual one, takes a tenth off what the next one but one leaves.
 */
async function compressWeb(webDir: string): Promise<void> {
  const files = globSync('**/*.{js,css}', { cwd: webDir }).map((name) => join(webDir, name));
  await Promise.all(files.map(async (file) => writeFileSync(`${file}.br`, await compress(readFileSync(file)))));
}

/**
 * An open page asks for the rest of its own build's scripts and pictures when it needs them, so those of the last build
 * stay. Their names hold a hash, so they are in nobody's way.
 */
function replaceWeb(): void {
  const ownFiles = globSync('{_expo,assets}/**/*.*', { cwd: NEXT_WEB_DIR });
  const lastFiles = existsSync(OWN_FILES)
    ? (JSON.parse(readFileSync(OWN_FILES, 'utf8')) as string[])
    : globSync('{_expo,assets}/**/*.*', { cwd: WEB_DIR });
  for (const file of lastFiles) {
    const [kept, place] = [join(WEB_DIR, file), join(NEXT_WEB_DIR, file)];
    if (existsSync(kept) && !existsSync(place)) cpSync(kept, place);
  }
  // Taking thousands of files away lasts longer than a page should be missing.
  rmSync(LAST_WEB_DIR, { recursive: true, force: true });
  if (existsSync(WEB_DIR)) renameSync(WEB_DIR, LAST_WEB_DIR);
  renameSync(NEXT_WEB_DIR, WEB_DIR);
  rmSync(LAST_WEB_DIR, { recursive: true, force: true });
  writeFileSync(OWN_FILES, JSON.stringify(ownFiles));
}

type Step = (name: string, work: () => unknown) => Promise<unknown>;

export async function buildWeb(step: Step = async (_, work) => await work()): Promise<void> {
  const stamp = fingerprint();
  await step('Bundling the app', () => bundle(NEXT_WEB_DIR, ['--platform', 'web'], TREE_SHAKING));
  await step('Compressing it for the browser', async () => {
    compileAhead(NEXT_WEB_DIR, mergeChunks(NEXT_WEB_DIR));
    await compressWeb(NEXT_WEB_DIR);
    replaceWeb();
  });
  writeFileSync(STAMP, stamp);
}

/** Whether there is a built web app, be it an earlier one. */
export const hasWeb = () => existsSync(STAMP) && existsSync(join(WEB_DIR, 'index.html'));

export const isWebStale = () => !hasWeb() || readFileSync(STAMP, 'utf8') !== fingerprint();

/** Writes what is generated, which the server needs as well. */
export const prepareWeb = () => tellStep('Writing types, styles and icons', () => generate());

export async function buildWebIfStale(): Promise<void> {
  if (!isWebStale()) return;
  console.log('Building the web app, which takes a few minutes the first time and is kept until the code changes:');
  await prepareWeb();
  await buildWeb(tellStep);
}

const HERMES_COMPILERS = { linux: 'linux64-bin/hermesc', darwin: 'osx-bin/hermesc', win32: 'win64-bin/hermesc.exe' };

/** Whether the phones' engine takes the script. */
async function tryHermes(script: string): Promise<void> {
  const compiler = HERMES_COMPILERS[process.platform as keyof typeof HERMES_COMPILERS];
  const output = `${script}.hbc`;
  await run([
    join('node_modules/hermes-compiler/hermesc', compiler),
    '-O0',
    '-w',
    '-emit-binary',
    '-out',
    output,
    script,
  ]);
  rmSync(output);
}

/** As JavaScript with its names, which `npm run phone` can run. */
export async function buildPhones(): Promise<void> {
  await bundle(PHONES_DIR, ['--platform', 'android', '--platform', 'ios', '--no-minify', '--no-bytecode']);
  const scripts = globSync('_expo/static/js/*/*.js', { cwd: PHONES_DIR });
  await Promise.all(scripts.map((script) => tryHermes(join(PHONES_DIR, script))));
}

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
