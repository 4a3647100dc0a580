/** To put thousands of accents on one letter in order takes Unicode's own forms minutes, and no script needs so many. */
const TOO_MANY_MARKS = /(\p{M}{30})\p{M}+/gu;

/** A text whose letters and accents are written in one way only. Whoever sent it can't stop the server with it. */
export const normalize = (text: string, form: 'NFD' | 'NFKC' | 'NFKD') =>
  text.replace(TOO_MANY_MARKS, '$1').normalize(form);

/** iPhones write "Joe’s" where banks and most keyboards write "Joe's". */
export const straightenApostrophes = (text: string) => text.replaceAll('’', "'");

/** The form in which names are compared: "  CAFÉ  Luna" and "Café Luna" are the same name. */
export const toNameKey = (name: string) =>
  straightenApostrophes(normalize(name, 'NFKC')).trim().replace(/\s+/g, ' ').toLowerCase();

const ACCENTS_AND_APOSTROPHES = /[\p{M}'‘’]/gu;
const FULL_STOPS = /\.(?!\d)/g;
const SEPARATORS = /[\s/,_-]+/g;

/** A text without its accents and apostrophes, which people leave out when they search. */
export const toPlainText = (text: string) => normalize(text, 'NFKD').replace(ACCENTS_AND_APOSTROPHES, '');

/**
 * The form in which names are searched: "taqueria" finds "Taquería", "st johns" St. John's, "7 eleven" 7-Eleven, and "barnes and noble"
 * Barnes & Noble.
 */
export const toSearchKey = (name: string) =>
  toPlainText(name).replace(FULL_STOPS, '').replaceAll('&', ' and ').replace(SEPARATORS, ' ').trim().toLowerCase();
