import { mkdirSync, readFileSync, writeFileSync } from 'node:fs';

const SOURCE = new URL('../node_modules/emoji-datasource/emoji.json', import.meta.url);
const OUTPUT = new URL('../src/generated/', import.meta.url);

/** Phones still in use would draw newer emoji as empty boxes. */
const NEWEST_EMOJI_VERSION = 15;

type SourceEmoji = { unified: string; short_names: string[]; category: string; sort_order: number; added_in: string };

/** Writes the emoji set in display order, cut down to the four fields that the selector reads. */
export function generateEmoji() {
  const source = JSON.parse(readFileSync(SOURCE, 'utf8')) as SourceEmoji[];
  const emoji = source
    .filter(({ added_in }) => Number(added_in) <= NEWEST_EMOJI_VERSION)
    .sort((a, b) => a.sort_order - b.sort_order)
    .map(({ unified, short_names, category, sort_order }) => ({ unified, short_names, category, sort_order }));

  mkdirSync(OUTPUT, { recursive: true });
  writeFileSync(new URL('emoji.json', OUTPUT), JSON.stringify(emoji));
}
