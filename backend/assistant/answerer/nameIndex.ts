import { EVERYDAY_PHRASES, isEmptyWord, toWords } from '../tools/names.ts';
import { LEADING_MARKS, TRAILING_MARKS } from './tokens.ts';
import { VOCABULARY } from './vocabulary.ts';

const QUOTED = /(["“”][^"“”]*["“”])/;
const WORD = /\S+/g;

export type NameIndex = ReturnType<typeof createNameIndex>;

/** The names that a household uses, and what people call such things, for finding them within a question. */
export function createNameIndex(names: string[]) {
  const all = [...names, ...EVERYDAY_PHRASES].map(toWords);
  const words = new Set(all.flat());
  // "Rainy day" is enough of Rainy Day Savings, as long as it isn't something that anybody says.
  const beginnings = all
    .flatMap((name) => name.slice(2).map((_, index) => name.slice(0, index + 2)))
    .filter((name) => name.some((word) => !VOCABULARY.includes(word)));
  // A name of one word is found by what stands around it.
  const phrases = [...all, ...beginnings].filter(({ length }) => length > 1).sort((a, b) => b.length - a.length);
  const byFirstWord = Map.groupBy(phrases, ([first]) => first);

  function quotePart(part: string) {
    const tokens = [...part.matchAll(WORD)].map((match) => ({
      at: match.index,
      typed: match[0],
      words: toWords(match[0]),
    }));

    /** The token after this name, if it begins at this one. */
    function findEnd(start: number, name: string[]) {
      let at = start;
      for (const word of name) {
        // "Harvest and Pine" is "Harvest & Pine".
        while (at > start && at < tokens.length && isEmptyWord(tokens[at]?.typed ?? '')) at += 1;
        if (tokens[at]?.words.join(' ') !== word) return undefined;
        at += 1;
      }
      return at;
    }

    let quoted = '';
    let done = 0;
    for (let start = 0; start < tokens.length; start += 1) {
      const end = (byFirstWord.get(tokens[start]?.words[0]) ?? []).map((name) => findEnd(start, name)).find(Boolean);
      const [first, last] = [tokens[start], tokens[(end ?? 0) - 1]];
      if (!end || !first || !last) continue;
      const from = first.at + first.typed.length - first.typed.replace(LEADING_MARKS, '').length;
      const to = last.at + last.typed.replace(TRAILING_MARKS, '').length;
      quoted += `${part.slice(done, from)}“${part.slice(from, to)}”`;
      done = to;
      start = end - 1;
    }
    return quoted + part.slice(done);
  }

  return {
    /** Whether a word is a part of some name. */
    has: (word: string) => toWords(word).some((each) => words.has(each)),
    /**
     * Puts the names in quotation marks, so that none is taken apart: "down payment" is a goal there, and neither less nor
     * a payment.
     */
    quote: (text: string) =>
      text
        .split(QUOTED)
        .map((part, index) => (index % 2 === 0 ? quotePart(part) : part))
        .join(''),
  };
}
