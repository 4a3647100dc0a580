export type Said = Partial<Record<string, string>>;

/** What stands for a whole phrase, to be looked for from one word on. It may look back at the words before that. */
export const phrase = (source: string) => new RegExp(`(?:${source})(?= |$)`, 'y');

/** A question is looked through for a hundred phrases at each of its words. */
const JOINED = new WeakMap<string[], { text: string; starts: number[] }>();

function join(words: string[]) {
  const starts = words.map((_, index) => words.slice(0, index).join(' ').length + (index > 0 ? 1 : 0));
  const joined = { text: words.join(' '), starts };
  JOINED.set(words, joined);
  return joined;
}

/** What a phrase found: its named groups, and how many words it took. */
export function matchWords(pattern: RegExp, words: string[], index: number) {
  const { text, starts } = JOINED.get(words) ?? join(words);
  pattern.lastIndex = starts[index] ?? text.length + 1;
  const found = pattern.exec(text);
  const said: Said = found?.groups ?? {};
  return found && { said, length: found[0].split(' ').length };
}
