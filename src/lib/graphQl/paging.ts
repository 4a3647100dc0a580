/**
 * Appends a page to a held list, without the rows that it already holds. For short lists in
 * `fetchMore`, which writes the whole list again; long lists use `usePagedQuery`.
 */
export const mergeNextPage =
  <Item extends { id: string }>(page: readonly Item[]) =>
  (held: readonly Item[] = []): Item[] => {
    const heldIds = new Set(held.map(({ id }) => id));
    return [...held, ...page.filter(({ id }) => !heldIds.has(id))];
  };

type Connection = { edges?: readonly unknown[] | null };

/** The same for a list that is paged by cursor: the edges of both, and the new page's `pageInfo`. */
export const mergeNextRelayPage =
  <Page extends Connection>(page: Page) =>
  (held: Page | null | undefined): Page => ({ ...page, edges: [...(held?.edges ?? []), ...(page.edges ?? [])] });
