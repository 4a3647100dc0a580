/** One word of a question, in lower case and without the punctuation around it; the text in quotation marks is one. */
export interface Token {
  word: string;
  /** As it was typed. */
  typed: string;
  isQuoted: boolean;
}

const TOKEN = /["“”]([^"“”]+)["“”]|[^\s"“”]+/g;
export const LEADING_MARKS = /^[^\p{L}\p{N}$&]+/u;
export const TRAILING_MARKS = /(?<![^\p{L}\p{N}%&])[^\p{L}\p{N}%&]+$/u;

/** "Last month's spending" is the spending of last month. */
const OF_A_PERIOD =
  /\b(today|yesterday|week|month|quarter|year|january|february|march|april|june|july|august|september|october|november|december)'s\b/gi;

/** What marks say between words is said in words: "coffee, tea" lists two things, "May - June" is a range. */
const spellMarks = (text: string) =>
  text
    .replace(/[’‘]/g, "'")
    .replace(OF_A_PERIOD, '$1')
    .replace(/\s[-–—]\s/g, ' to ')
    .replace(/,(?=\s+\D)|\sor(?=\s)/g, ' and')
    .replace(/\b(?:a )?couple (?:of )?(?=(?:day|week|month|year)s\b)/gi, 'two ')
    .replace(/\b(?:a )?few (?=(?:day|week|month|year)s\b)/gi, 'three ');

export const tokenize = (text: string): Token[] =>
  [...spellMarks(text).matchAll(TOKEN)].flatMap(([whole, quoted]) => {
    const typed = quoted?.trim() ?? whole.replace(LEADING_MARKS, '').replace(TRAILING_MARKS, '');
    return typed ? { word: typed.toLowerCase(), typed, isQuoted: quoted !== undefined } : [];
  });

const NUMBERS = ['one', 'two', 'three', 'four', 'five', 'six', 'seven', 'eight', 'nine', 'ten', 'eleven', 'twelve'];

/** A whole number, in digits or as a word up to twelve. */
export function toNumber(word: string | undefined) {
  if (word === undefined) return undefined;
  if (/^\d{1,4}$/.test(word)) return Number(word);
  const index = NUMBERS.indexOf(word);
  return index === -1 ? undefined : index + 1;
}
