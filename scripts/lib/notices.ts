import { existsSync, globSync, readFileSync, statSync, writeFileSync } from 'node:fs';
import { basename, join } from 'node:path';
import { ROOT } from './run.ts';

/** Metro doesn't see these: what we take from them is drawn, cut or compiled before it bundles. */
const USED_BEFORE = [
  '@expo-google-fonts/inter',
  '@expo-google-fonts/source-serif-4',
  '@radix-ui/colors',
  'emoji-datasource',
  'feather-icons',
  'lucide-static',
  'simple-icons',
  'tailwindcss',
];

const PACKAGE = /(?:\w:)?[\\/].*[\\/]node_modules[\\/](?:@[^\\/]+[\\/])?[^\\/]+/;
const NOTICE = /^(licen[sc]e|notice|copying|copyright)[^.]*(\.(md|txt))?$/i;

interface PackageFile {
  name: string;
  version: string;
  license?: string;
}

const readText = (file: string) => readFileSync(file, 'utf8').replaceAll('\r\n', '\n').trim();

function describe(folder: string) {
  const { name, version, license } = JSON.parse(readText(join(folder, 'package.json'))) as PackageFile;
  const files = globSync('{,licenses/}*', { cwd: folder })
    .filter((file) => NOTICE.test(basename(file)) && statSync(join(folder, file)).isFile())
    .sort();
  const texts = files.map((file) => readText(join(folder, file)));
  return { title: `${name} ${version}`, text: [`License: ${license ?? 'not named'}`, ...texts].join('\n\n') };
}

/**
 * Writes the notices of the packages that are in a build, given the files that Metro bundled. Packages of one maker
 * often have the same text, which then stands there once.
 */
export function writeNotices(bundledFiles: string[], target: string): void {
  const folders = new Set([
    ...USED_BEFORE.map((name) => join(ROOT, 'node_modules', name)),
    ...bundledFiles.flatMap((file) => PACKAGE.exec(file) ?? []),
  ]);
  const packages = [...folders]
    .filter((folder) => existsSync(join(folder, 'package.json')))
    .map(describe)
    .sort((a, b) => a.title.localeCompare(b.title));
  const notices = Array.from(
    Map.groupBy(packages, ({ text }) => text),
    ([text, group]) => [...new Set(group.map(({ title }) => title)), text].join('\n'),
  );
  // By its first character a browser sees that the text is UTF-8.
  const text = ['\uFEFFThis app contains these packages.', ...notices].join(`\n\n${'-'.repeat(80)}\n\n`);
  writeFileSync(target, `${text}\n`);
}
