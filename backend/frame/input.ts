import { DEFAULT_REQUIRED_MESSAGE } from '../../common/rules/texts.ts';
import { Refusal } from './refusal.ts';

type Text = string | null | undefined;

/** Whether an update has anything to set. Kysely skips `undefined`, so an absent input field stays unchanged. */
export const hasChanges = (changes: object) => Object.values(changes).some((value) => value !== undefined);

/** A record with an update laid over it. */
export const withChanges = <Row extends object>(row: Row, changes: Partial<Row>): Row => ({
  ...row,
  ...Object.fromEntries(Object.entries(changes).filter(([, value]) => value !== undefined)),
});

/** A text that may be cleared: trimmed, null when blank, and still absent when absent. */
export function optionalText(text: Text, field: string, maxLength = 255) {
  if (text === undefined) return undefined;
  const trimmed = text?.trim() || null;
  if (trimmed && trimmed.length > maxLength) {
    throw new Refusal(`Please use at most ${maxLength} characters.`, { field });
  }
  return trimmed;
}

export function requiredText(text: Text, field: string, maxLength = 255) {
  const trimmed = optionalText(text, field, maxLength);
  if (!trimmed) throw new Refusal(DEFAULT_REQUIRED_MESSAGE, { field });
  return trimmed;
}

/** The beginning of a text that nobody could shorten, since it came from a file or a bank. No character is cut in two. */
export const cutText = (text: string, maxLength = 255) =>
  text.length > maxLength
    ? text
        .slice(0, maxLength)
        .replace(/[\uD800-\uDBFF]$/, '')
        .trimEnd()
    : text;

/** A text that an update may leave out but not clear. */
export const changedText = (text: Text, field: string, maxLength?: number) =>
  text === undefined ? undefined : requiredText(text, field, maxLength);

export function optionalColor(text: Text, field: string) {
  const color = optionalText(text, field);
  if (color && !/^#[\da-f]{6}$/i.test(color)) throw new Refusal('Please choose one of the colors.', { field });
  return color;
}

const MAX_PAGE_SIZE = 1000;

/** The part of a list that a caller asks for, within what one answer may hold. Whoever wants more asks for another page. */
export const toPage = (
  { limit, offset }: { limit?: number | null; offset?: number | null },
  defaultSize = MAX_PAGE_SIZE,
) => ({
  size: Math.min(Math.max(0, limit ?? defaultSize), MAX_PAGE_SIZE),
  start: Math.max(0, offset ?? 0),
});
