import { noteBlock } from '../blocks/blocks.ts';
import { tameMarkdown } from './tameMarkdown.ts';

/** Of the words that a member sees. */
export const MAX_LENGTH = 10_000;

const THOUGHTS = /<think(?:ing)?>[^]*?(?:<\/think(?:ing)?>|$)/gi;
/** Some models begin within a thought, and write only its end. */
const FIRST_THOUGHT = /^[^]*<\/think(?:ing)?>/i;
/** The rest of a tag may be on its way. */
const BEGUN_TAG = /<\/?[a-z]*$/i;

/** "$5", "5 €", "200 dollars", "1,200", "3.50"; not "2026" or "3.5%". */
const AMOUNT = /\p{Sc}\s?\d|\d\s?(?:\p{Sc}|d[oó]l+ar|euro|pound|buck|k\b)|\d[.,]\d{2,3}(?![\d%])/iu;

const CUT = noteBlock('This answer was too long, so its end is missing.');
const NOT_LOOKED_UP = noteBlock('The language model wrote these amounts without looking at your accounts.');

/** What a language model has written for the member so far: nothing while it still thinks. */
export const withoutThoughts = (written: string) =>
  written.replace(THOUGHTS, '').replace(FIRST_THOUGHT, '').replace(BEGUN_TAG, '').trim();

/** The words as the member sees them, with what there is to say about them. */
export const toAnswer = (words: string, hasLookedUp: boolean, isCut = false) =>
  [
    tameMarkdown(words.slice(0, MAX_LENGTH)),
    ...(isCut || words.length > MAX_LENGTH ? [CUT] : []),
    ...(!hasLookedUp && AMOUNT.test(words) ? [NOT_LOOKED_UP] : []),
  ].join('\n\n');
