import { countSlips, isProbably } from '../tools/spelling.ts';
import { BEFORE_NAME } from './parse.ts';
import { PERIOD_WORDS } from './findPeriod.ts';
import { tokenize, type Token } from './tokens.ts';
import { VOCABULARY } from './vocabulary.ts';

const WORDS = [...new Set([...VOCABULARY, ...PERIOD_WORDS])];
const KNOWN = new Set(WORDS);

/** The known word that this one nearly is. Of several as near, the one that the vocabulary has first. */
function correct({ word, typed, isQuoted }: Token, before: Token | undefined) {
  const isName = isQuoted || BEFORE_NAME.includes(before?.word ?? '');
  if (isName || KNOWN.has(word) || !/^\p{L}+$/u.test(word)) return isQuoted ? `“${typed}”` : typed;
  const [nearest] = WORDS.filter((known) => isProbably(word, known)).sort(
    (a, b) => countSlips(word, a) - countSlips(word, b),
  );
  return nearest ?? typed;
}

/** The words alone, by which two texts are compared. */
export const normalize = (text: string) =>
  tokenize(text)
    .map(({ word }) => word)
    .join(' ');

/** "How mcuh did I spned" as it was meant. What stands where a name does is left alone. */
export const correctSpelling = (text: string) =>
  tokenize(text)
    .map((token, index, tokens) => correct(token, tokens[index - 1]))
    .join(' ');
