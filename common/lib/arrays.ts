/** A copy with the entry at `index` at the end. An index of -1, as from a failed `findIndex`, moves nothing. */
export function moveItemToLastByIndex<T>(items: readonly T[], index: number): T[] {
  const moved = [...items];
  if (index >= 0) moved.push(...moved.splice(index, 1));
  return moved;
}
