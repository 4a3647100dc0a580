export type Said = Partial<Record<string, string>>;

/** What stands for a whole phrase, to be looked for from one word on. It may look back at the words before that. */
export const phrase = (source: string) => new RegExp(`(?:${source})(?= |$)`, 'y');

/** What a phrase found: its named groups, and how many words it took. */
export function matchWords(pattern: RegExp, words: string[], index: number) {
  pattern.lastIndex = words.slice(0, index).reduce((length, word) => length + word.length + 1, 0);
  const found = pattern.exec(words.join(' '));
  const said: Said = found?.groups ?? {};
  return found && { said, length: found[0].split(' ').length };
}
