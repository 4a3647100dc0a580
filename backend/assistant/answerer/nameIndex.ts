import { EVERYDAY_PHRASES, isEmptyWord, toWords } from '../tools/names.ts';
import type { HouseholdNames } from '../types.ts';
import { LEADING_MARKS, TRAILING_MARKS } from './tokens.ts';
import { PERIOD_WORDS } from './findPeriod.ts';
import { VOCABULARY } from './words.ts';

const QUOTED = /(["“”][^"“”]*["“”])/;
const WORD = /\S+/g;
const SAID_BY_ANYBODY = new Set([...VOCABULARY, ...PERIOD_WORDS]);

export type NameIndex = ReturnType<typeof createNameIndex>;

/** The names that a household uses, and what people call such things, for finding them within a question. */
export function createNameIndex({ things, members }: HouseholdNames) {
  const all = [...things, ...EVERYDAY_PHRASES].map(toWords);
  const words = new Set([...all, ...members.map(toWords)].flat());
  // "Sam coffee" is about two.
  const ownNames = members.map((name) => toWords(name).join(' ')).filter((name) => !SAID_BY_ANYBODY.has(name));
  // "Rainy day" is enough of Rainy Day Savings, as long as it isn't something that anybody says.
  const parts = things
    .map(toWords)
    .flatMap((name) => [
      // "The everyday card" is the Everyday Rewards Card.
      [...name.slice(0, 1), ...name.slice(-1)],
      ...name.flatMap((_, start) => name.slice(start + 1).map((__, length) => name.slice(start, start + length + 2))),
    ])
    .filter((part) => part.some((word) => !SAID_BY_ANYBODY.has(word)));
  // A name of one word is found by what stands around it.
  const longNames = [...all, ...parts].filter((name) => name.length > 1).map((name) => name.join(' '));
  const phrases = new Set([
    ...ownNames,
    ...longNames.flatMap((name) => [name, `${name} account`, `${name} card`, `${name} loan`]),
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

    /** How many tokens the longest name takes that begins at this one. */
    function measureName(start: number) {
      let length = 0;
      let said = tokens[start]?.said ?? '';
      for (let at = start; begun.has(said); said += ` ${tokens[++at]?.said}`) {
        if (phrases.has(said)) length = at - start + 1;
        // "The car, insurance and gas" are three things.
        if (tokens[at]?.typed.endsWith(',')) break;
      }
      return length;
    }

    let quoted = '';
    let done = 0;
    for (let start = 0, length = 1; start < tokens.length; start += length || 1) {
      length = measureName(start);
      const [first, last] = [tokens[start], tokens[start + length - 1]];
      if (length === 0 || !first || !last) continue;
      const from = first.at + first.typed.length - first.typed.replace(LEADING_MARKS, '').length;
      const to = last.at + last.typed.replace(TRAILING_MARKS, '').length;
      quoted += `${part.slice(done, from)}“${part.slice(from, to)}”`;
      done = to;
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
