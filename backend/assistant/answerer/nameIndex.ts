import { EVERYDAY_PHRASES, isEmptyWord, toWords } from '../tools/names.ts';
import type { HouseholdNames } from '../types.ts';
import { LEADING_MARKS, TRAILING_MARKS } from './tokens.ts';
import { PERIOD_WORDS } from './findPeriod.ts';
import { VOCABULARY } from './words.ts';

const QUOTED = /(["“”][^"“”]*["“”])/;
const WORD = /\S+/g;
const SAID_BY_ANYBODY = new Set([...VOCABULARY, ...PERIOD_WORDS]);
/** What may follow a name and belongs to it, as in "the Fig & Thistle card". */
const KINDS = new Set(['account', 'card', 'loan']);
/** A bank's text can be a name, too. Of such a long one, nobody says more than a part of how it begins. */
const MAX_PART_WORDS = 8;

export type NameIndex = ReturnType<typeof createNameIndex>;

/** Gives the first word, the first two, and so on. */
function listBeginnings(words: readonly string[]) {
  let said = '';
  return words.map((word) => (said += said ? ` ${word}` : word));
}

/** The names that a household uses, and what people call such things, for finding them within a question. */
export function createNameIndex({ things, members }: HouseholdNames) {
  const named = things.map(toWords);
  const all = [...named, ...EVERYDAY_PHRASES.map(toWords)];
  const words = new Set([...all, ...members.map(toWords)].flat());
  // "Sam coffee" is about two.
  const ownNames = new Set(members.map((name) => toWords(name).join(' ')).filter((name) => !SAID_BY_ANYBODY.has(name)));
  // A name of one word is found by what stands around it.
  const phrases = new Set(all.filter((name) => name.length > 1).map((name) => name.join(' ')));
  // Thousands of names may begin alike, so a text is looked up in them, and they aren't looked for in the text.
  const begun = new Set([...ownNames, ...phrases].flatMap((name) => listBeginnings(name.split(' '))));

  /** Takes in whatever the words begin with, as long as it isn't something that anybody says. */
  function addBeginnings(part: readonly string[]) {
    const telling = part.findIndex((word) => !SAID_BY_ANYBODY.has(word));
    for (const [index, said] of listBeginnings(part).entries()) {
      begun.add(said);
      if (index > 0 && telling >= 0 && index >= telling) phrases.add(said);
    }
  }
  for (const name of named) {
    const start = name.slice(0, MAX_PART_WORDS);
    // "The everyday card" is the Everyday Rewards Card, and "rainy day" is enough of Rainy Day Savings.
    addBeginnings([...start.slice(0, 1), ...start.slice(-1)]);
    for (const index of start.keys()) addBeginnings(start.slice(index));
  }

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
        // "The car, insurance and gas" are three things.
        const isLast = tokens[at]?.typed.endsWith(',');
        const hasKind = !isLast && phrases.has(said) && KINDS.has(tokens[at + 1]?.said ?? '');
        if (phrases.has(said) || ownNames.has(said)) length = at - start + (hasKind ? 2 : 1);
        if (isLast) break;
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
