/*
 * Puts an English phrase into the number a count calls for, with the formatted count and a
 * modifier in front on request. The last word alone is inflected: a table of irregular pairs is
 * tried first, and other words are reduced to the singular and rebuilt by spelling rules, so
 * callers may pass either form.
 */
import { upperFirst } from 'es-toolkit';
import { formatThousands } from './numbers';

export type PluralizeOptions = {
  /** Puts the count before the word. */
  inclusive?: boolean;
  /** A word that stands before the counted one: "2 new transactions". */
  modifier?: string;
  format?: (count: number) => string;
};

/**
 * Singular first, then plural: `inflect` picks by index.
 */
const IRREGULAR = [
  ['is', 'are'],
  ['was', 'were'],
  ['has', 'have'],
  ['does', 'do'],
  ['this', 'these'],
  ['that', 'those'],
  ['it', 'they'],
  ['person', 'people'],
  ['child', 'children'],
  ['status', 'statuses'],
  ['bonus', 'bonuses'],
  ['series', 'series'],
] as const;

/**
 * A text that doesn't end in a letter has no match and stays as it is.
 */
const LAST_WORD = /\b[a-z]+$/i;

function toSingular(word: string): string {
  if (/[^aeiou]ies$/.test(word)) return `${word.slice(0, -3)}y`;
  if (/(ss|x|ch|sh)es$/.test(word)) return word.slice(0, -2);
  // A double s stays, so "class" is not cut to "clas".
  return /[^s]s$/.test(word) ? word.slice(0, -1) : word;
}

function toPlural(singular: string): string {
  if (/[^aeiou]y$/.test(singular)) return `${singular.slice(0, -1)}ies`;
  return /(s|x|ch|sh)$/.test(singular) ? `${singular}es` : `${singular}s`;
}

function inflect(word: string, count: number): string {
  const forms = IRREGULAR.find((pair) => pair.some((form) => form === word.toLowerCase()));
  // Exactly 1 is singular, so 0 gives "days". Going through the singular first keeps "days" from
  // being pluralized twice.
  if (!forms) return count === 1 ? toSingular(word) : toPlural(toSingular(word));

  const form = forms[count === 1 ? 0 : 1];
  return word === upperFirst(word) ? upperFirst(form) : form;
}

/** The word, given in either number, as `count` needs it: `pluralize('category', 3, { inclusive: true })` is "3 categories". */
export function pluralize(word: string, count: number, options: PluralizeOptions = {}): string {
  const { inclusive, modifier, format = formatThousands } = options;
  const counted = word.replace(LAST_WORD, (lastWord) => inflect(lastWord, count));
  // With the default format a count of 0 survives the filter, because it is already the text "0".
  return [inclusive && format(count), modifier, counted].filter(Boolean).join(' ');
}
