import { readFileSync } from 'node:fs';
import { writeGenerated } from './lib/writeGenerated.ts';

const PACKAGES = new URL('../node_modules/', import.meta.url);
const FONT = '@infolektuell/noto-color-emoji';

/** Phones still in use would draw newer emoji as empty boxes. */
const NEWEST_EMOJI_VERSION = 15;

type SourceEmoji = { unified: string; short_names: string[]; category: string; sort_order: number; added_in: string };

const readPackage = (file: string) => readFileSync(new URL(file, PACKAGES), 'utf8');

/** The emoji set in display order, cut down to the four fields that the selector reads. */
function writeSet() {
  const source = JSON.parse(readPackage('emoji-datasource/emoji.json')) as SourceEmoji[];
  const emoji = source
    .filter(({ added_in }) => Number(added_in) <= NEWEST_EMOJI_VERSION)
    .sort((a, b) => a.sort_order - b.sort_order)
    .map(({ unified, short_names, category, sort_order }) => ({ unified, short_names, category, sort_order }));
  return JSON.stringify(emoji);
}

/** The emoji font's pieces, each with the characters that a browser fetches it for. */
function writeFont() {
  const pieces = readPackage(`${FONT}/index.css`).matchAll(/url\(\.\/(\S+?)\).*?unicode-range: (.*?);/gs);
  const entries = Array.from(pieces, ([, file, range]) => `  [require('${FONT}/${file}'), '${range}'],\n`);
  return `export const emojiFont: [file: number, unicodeRange: string][] = [\n${entries.join('')}];\n`;
}

export function generateEmoji() {
  writeGenerated('src/generated/emoji.json', writeSet());
  writeGenerated('src/generated/emojiFont.ts', writeFont());
}
