/**
 * Turns sections into one flat list, as a list component with sticky headers would need, and tells
 * header items from rows. Two sections with 2 and 3 rows give 7 items and header positions 0 and
 * 3.
 */
export interface ListSection {
  key: string;
  data: readonly { id: string }[];
}

export type HeaderItem<Section extends ListSection> = Omit<Section, 'data'> & { id: string; isSection: true };
export type FlatItem<Section extends ListSection> = HeaderItem<Section> | Section['data'][number];

/**
 * Looks for the key and not its value, so a row must not have an `isSection` field, even a false
 * one.
 */
export const isHeaderItem = <Section extends ListSection>(item: FlatItem<Section>): item is HeaderItem<Section> =>
  'isSection' in item;

/** Each section as its header followed by its rows, and the positions of the headers. */
export function flattenSections<Section extends ListSection>(sections: readonly Section[] = []) {
  const items: FlatItem<Section>[] = [];
  const headerIndices: number[] = [];
  for (const { data, ...header } of sections) {
    // Read before the push, while the length is still the position that the header is about to
    // take. An empty section still adds its header.
    headerIndices.push(items.length);
    items.push({ ...header, id: header.key, isSection: true }, ...data);
  }
  return { items, headerIndices };
}
