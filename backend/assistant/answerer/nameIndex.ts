import { EVERYDAY_PHRASES, isEmptyWord, toWords } from '../tools/names.ts';
import type { HouseholdNames } from '../types.ts';
import { LEADING_MARKS, TRAILING_MARKS } from './tokens.ts';
import { PERIOD_WORDS } from './findPeriod.ts';
import { VOCABULARY } from './words.ts';

const QUOTED = /(["“”][^"“”]*["“”])/;
const WORD = /\S+/g;
const SAID_BY_ANYBODY = new Set(VOCABULARY);

export type NameIndex = ReturnType<typeof createNameIndex>;

/** The names that a household uses, and what people call such things, for finding them within a question. */
export function createNameIndex({ things, members }: HouseholdNames) {
  const all = [...things, ...EVERYDAY_PHRASES].map(toWords);
  const words = new Set([...all, ...members.map(toWords)].flat());
  // "Sam coffee" is about two.
  const ownNames = members
    .map((name) => toWords(name).join(' '))
    .filter((name) => !SAID_BY_ANYBODY.has(name) && !PERIOD_WORDS.includes(name));
  // "Rainy day" is enough of Rainy Day Savings, as long as it isn't something that anybody says.
  const parts = things
    .map(toWords)
    .flatMap((name) => [
      // "The everyday card" is the Everyday Rewards Card.
      name.length > 2 ? [name.slice(0, 1), name.slice(-1)].flat() : [],
      ...name.flatMap((_, start) => name.slice(start + 1).map((__, length) => name.slice(start, start + length + 2))),
    ])
    .filter((part) => part.some((word) => !SAID_BY_ANYBODY.has(word)));
  // A name of one word is found by what stands around it.
  const phrases = new Set([
    ...[...all, ...parts].flatMap((name) => (name.length > 1 ? name.join(' ') : [])),
    ...ownNames,
  ]);
  // Thousands of names may begin alike, so a text is looked up in them, and they aren't looked for in the text.
  const begun = new Set(
    [...phrases].flatMap((name) => name.split(' ').map((_, index, said) => said.slice(0, index + 1).join(' '))),
  );

  function quotePart(part: string) {
    // "Harvest and Pine" is "Harvest & Pine".
    const tokens = [...part.matchAll(WORD)].flatMap((match) =>
      isEmptyWord(match[0]) ? [] : { at: match.index, typed: match[0], said: toWords(match[0]).join(' ') },
    );

    /** The last token of the longest name that begins at this one. */
    function findEnd(start: number) {
      let end: number | undefined;
      let said = tokens[start]?.said ?? '';
      for (let at = start; at < tokens.length && begun.has(said); said += ` ${tokens[++at]?.said}`) {
        if (phrases.has(said)) end = at;
        // "The car, insurance and gas" are three things.
        if (tokens[at]?.typed.endsWith(',')) break;
      }
      return end;
    }

    let quoted = '';
    let done = 0;
    for (let start = 0; start < tokens.length; start += 1) {
      const found = findEnd(start);
      // "The joint checking account"
      const end = found !== undefined && tokens[found + 1]?.said === 'account' ? found + 1 : found;
      const [first, last] = [tokens[start], end === undefined ? undefined : tokens[end]];
      if (end === undefined || !first || !last) continue;
      const from = first.at + first.typed.length - first.typed.replace(LEADING_MARKS, '').length;
      const to = last.at + last.typed.replace(TRAILING_MARKS, '').length;
      quoted += `${part.slice(done, from)}“${part.slice(from, to)}”`;
      done = to;
      start = end;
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
