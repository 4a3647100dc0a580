import { differenceBy, isEqual, union } from 'es-toolkit';

/*
 * Two members may edit the same record at the same time. A form that sends something whole also says what it opened
 * with. Then only what was changed in it is laid over what is stored by now.
 */

/** The fields that differ. Null stands for one that was emptied, or left out of `after`. */
export function changesBetween<Fields extends object>(before: Fields, after: Fields): Partial<Fields> {
  const read = (fields: Fields, key: string) => (fields as Record<string, unknown>)[key] ?? null;
  const keys = union(Object.keys(before), Object.keys(after));
  const changed = keys.filter((key) => !isEqual(read(before, key), read(after, key)));
  return Object.fromEntries(changed.map((key) => [key, read(after, key)])) as Partial<Fields>;
}

/** Equal for equal items: texts, or records of plain values. */
const keyOf = (item: unknown) => JSON.stringify(typeof item === 'object' ? Object.entries(item ?? {}).sort() : item);

/** The stored list, with what was taken out of the opened one and put into it. */
export function mergeList<Item>(stored: readonly Item[], opened: readonly Item[], sent: readonly Item[]): Item[] {
  if (isEqual(stored, opened)) return [...sent];
  const kept = differenceBy(stored, differenceBy(opened, sent, keyOf), keyOf);
  return [...kept, ...differenceBy(sent, [...opened, ...kept], keyOf)];
}

type Note = string | null | undefined;

const toLines = (text: string) => (text ? text.split('\n') : []);

/**
 * What to store of a note that was written over `opened`. If somebody else has written since, it has both texts, less the
 * lines that were taken out.
 */
export function mergeNotes(stored: Note, opened: Note, sent: Note): Note {
  if (opened === undefined || sent === undefined) return sent;
  const [theirs, before, mine] = [stored, opened, sent].map((note) => note?.trim() ?? '') as [string, string, string];
  if (!theirs || theirs === before) return mine;
  const lines = mergeList(toLines(theirs), toLines(before), toLines(mine));
  return lines.join('\n');
}
