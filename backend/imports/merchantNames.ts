import { toMerchantWords } from '../transactions/statements.ts';

const WORD = /\p{L}[\p{L}.'’]*/gu;
const VOWEL = /[aeiouy]/i;
/** "U.S.", which is said letter by letter. */
const INITIALS = /^(?:\p{L}\.){2,}$/u;
const SHORT = 4;

function toUsualCase(word: string) {
  // Nobody can say "CVS" as a word.
  if ((/^[a-z]+$/i.test(word) && !VOWEL.test(word)) || INITIALS.test(word)) return word;
  return word.slice(0, 1) + word.slice(1).toLowerCase();
}

/** A name as people write it. Many banks only have capitals, which is also how some short names are written. */
function writeAsName(name: string) {
  const isAllCapitals = name === name.toUpperCase();
  return isAllCapitals && name.length > SHORT ? name.replace(WORD, toUsualCase) : name;
}

/** What to call a merchant that a bank or another app names so, in a statement's line or a column of its own. */
export const toMerchantName = (merchant: string, statement: string) =>
  writeAsName(merchant || toMerchantWords(statement) || statement);
