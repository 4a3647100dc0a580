import { readName } from '../../common/rules/statements/bankTexts.ts';
import { inSteps } from '../frame/turns.ts';

const WORD = /[^\s*]+/g;
const LETTER = /\p{L}/u;
const DIGIT = /\d/;
/** Shorter words are towns, states and what a shop is called among others of its chain. */
const MIN_LENGTH = 5;
/** How much of a text is compared. A name has ended by then. */
const MAX_LENGTH = 500;
/** How many letters the noted slots may have, since they stay in memory. Those of a file of decades have some 6 million. */
const MAX_NOTED = 30_000_000;
/** What takes the place of a reference. `readName` knows it as one, whatever stands around it. */
const STAND_IN = '00000000';

/** The words of a text by which it is compared with others. Days and numbers differ anyway. */
const listWords = (text: string) =>
  (text.slice(0, MAX_LENGTH).match(WORD) ?? []).map((word) =>
    LETTER.test(word) ? word.toLowerCase() : word.replace(/\d/g, '0'),
  );

/** The words that could be references, each with what stands around it and how long it is. No text begins with one. */
function* listSlots(words: readonly string[]) {
  for (const [index, word] of words.entries()) {
    if (index === 0 || word.length < MIN_LENGTH || !LETTER.test(word)) continue;
    yield { index, word, slot: words.with(index, String(word.length)).join(' ') };
  }
}

/** How many payments there were with each text. Sources may tell of the same ones, so they aren't added up. */
function* countTexts(sources: readonly (readonly string[])[]) {
  const counts = new Map<string, number>();
  for (const texts of sources) {
    const own = new Map<string, number>();
    for (const text of texts) {
      const key = listWords(text).join(' ');
      own.set(key, (own.get(key) ?? 0) + 1);
      yield;
    }
    for (const [key, count] of own) counts.set(key, Math.max(count, counts.get(key) ?? 0));
  }
  return counts;
}

function* search(sources: readonly (readonly string[])[]): Generator<unknown, MarkReference> {
  const counts = yield* countTexts(sources);
  const slots = new Map<string, { payments: number; codes: number }>();
  let noted = 0;
  for (const [text, count] of counts) {
    yield;
    if (noted > MAX_NOTED) return (each) => each;
    if (count > 1) continue;
    for (const { word, slot } of listSlots(text.split(' '))) {
      if (!DIGIT.test(word)) continue;
      const { codes = 0 } = slots.get(slot) ?? {};
      // What is plainly a reference speaks for another one as well that could be a name.
      slots.set(slot, { payments: 0, codes: codes + (readName(word).hasReference ? 2 : 1) });
      noted += slot.length;
    }
  }
  for (const [text, count] of counts) {
    yield;
    for (const { slot } of listSlots(text.split(' '))) {
      const known = slots.get(slot);
      if (known) known.payments += count;
    }
  }

  function isReference(slot: string, word: string, count: number) {
    const { payments, codes } = slots.get(slot) ?? { payments: 0, codes: 0 };
    return payments > 1 && codes > payments / 2 && (count === 1 || DIGIT.test(word));
  }

  return (text: string) => {
    const words = listWords(text);
    const count = counts.get(words.join(' ')) ?? 1;
    for (const { index, word, slot } of listSlots(words)) {
      if (!isReference(slot, word, count)) continue;
      const { index: start, 0: found } = [...text.matchAll(WORD)][index]!;
      const before = text.slice(0, start);
      // "PAYPAL *GAMES4U" and "PAYPAL *MUSIC24" are two shops, since a name has yet to begin there.
      if (readName(before).isNobody && !/#\s*$/.test(before)) continue;
      return `${before}${STAND_IN}${text.slice(start + found.length)}`;
    }
    return text;
  };
}

/** Puts a stand-in in the place of a reference that could be taken for a part of the name. Any other text stays as it is. */
export type MarkReference = (text: string) => string;

/**
 * Finds the references in texts of one account: what differs from payment to payment, where all else is the same. No pattern tells
 * "QOBZTDUWA" from a name, but a name comes again. So most of the words in that place have to come once, and with a digit. Each
 * source has the texts of different payments, and several sources may tell of the same ones. Where too many words could be
 * references, as in no bank's file, all texts stay as they are.
 */
export const findReferences = (...sources: (readonly string[])[]): Promise<MarkReference> => inSteps(search(sources));
