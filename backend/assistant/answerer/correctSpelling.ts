import { EVERYDAY_WORDS } from '../tools/names.ts';
import { countSlips, isProbably } from '../tools/spelling.ts';
import type { NameIndex } from './nameIndex.ts';
import { MAX_WORDS } from './takeApart.ts';
import { PERIOD_WORDS } from './findPeriod.ts';
import { SPARE_WORDS } from './spareWords.ts';
import { NUMBERS, tokenize, type Token } from './tokens.ts';
import { INFLECTED, VOCABULARY } from './words.ts';

const WORDS = [...new Set([...VOCABULARY, ...PERIOD_WORDS])];
const KNOWN = new Set([...WORDS, ...INFLECTED.keys(), ...EVERYDAY_WORDS, ...NUMBERS]);

/** The known word that this one nearly is. Of several as near, the one that the vocabulary has first. */
function correct({ word, typed, isQuoted }: Token, before: Token | undefined, names: NameIndex) {
  const isName = isQuoted || ['at', 'on'].includes(before?.word ?? '') || names.has(typed);
  if (isName || KNOWN.has(word) || !/^\p{L}+$/u.test(word)) return isQuoted ? `“${typed}”` : typed;
  // "The seeds" are nothing that seems.
  const isNoun = ['the', 'a', 'an', 'my', 'for'].includes(before?.word ?? '');
  const [nearest] = WORDS.filter((known) => isProbably(word, known) && !(isNoun && SPARE_WORDS.includes(known))).sort(
    (a, b) => countSlips(word, a) - countSlips(word, b),
  );
  return nearest ?? typed;
}

/** The words alone, by which two texts are compared. */
export const normalize = (text: string) =>
  tokenize(text)
    .map(({ word }) => word)
    .join(' ');

/** "How mcuh did I spned" as it was meant. Words of the household's names and what stands where a name does are left alone. */
export function correctSpelling(text: string, names: NameIndex) {
  const tokens = tokenize(text);
  // It isn't answered either way, and each word is held against the whole vocabulary.
  if (tokens.length > MAX_WORDS) return text;
  return tokens.map((token, index) => correct(token, tokens[index - 1], names)).join(' ');
}
