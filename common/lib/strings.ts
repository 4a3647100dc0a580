import { toSearchKey } from '../rules/names';
import type { Maybe } from './guards';

const WHITE_SPACE = /\s/g;
const FIRST_LONG_WORD = /\w{2,}/;
const LAST_SPACE = /\s(?=\S*$)/;
const EMOJI = /\p{Emoji}/u;

export function equalsIgnoreCase(first: Maybe<string>, second: Maybe<string>): boolean {
  return first?.toLowerCase() === second?.toLowerCase();
}

/** Ignores accents too, as people do who search. */
export function includesIgnoreCase(text: string, part: string): boolean {
  return toSearchKey(text).includes(toSearchKey(part));
}

export function includesIgnoreCaseAndSpaces(text: string, part: string): boolean {
  return includesIgnoreCase(text.replace(WHITE_SPACE, ''), part.replace(WHITE_SPACE, ''));
}

/** "Rent, Food and Gas" */
export function pluralizeArray(items: readonly string[], conjunction = 'and'): string {
  if (items.length < 2) return items.join('');
  return `${items.slice(0, -1).join(', ')} ${conjunction} ${items.at(-1)}`;
}

/** Keeps `maxLength` characters; the three full stops of a cut come on top. */
export function truncate(text: string, maxLength: number): string {
  return text.length <= maxLength ? text : `${text.slice(0, maxLength)}...`;
}

/** Lower-cases the initial of the first word of two or more characters: "A Cat" gives "A cat". */
export function lowerFirstWordOnly(text: string): string {
  return text.replace(FIRST_LONG_WORD, (word) => word.charAt(0).toLowerCase() + word.slice(1));
}

/** Whether the text holds an emoji. Unicode counts digits, "#" and "*" among them. */
export function isEmoji(text: string): boolean {
  return EMOJI.test(text);
}

/** Binds the last word to the one before it, so that it never stands alone on a line. */
export function preventOrphans(text: string): string {
  const trimmed = text.trimEnd();
  const end = trimmed.search(LAST_SPACE);
  return end === -1 ? text : `${trimmed.slice(0, end).trimEnd()}\u00A0${trimmed.slice(end + 1)}`;
}

/** "🛒 Groceries" */
export function formatCategory(category: Maybe<{ icon?: Maybe<string>; name?: Maybe<string> }>): string {
  return `${category?.icon ?? ''} ${category?.name ?? ''}`;
}

export function formatFirstName(name: string): string {
  return name.split(' ')[0] ?? '';
}
