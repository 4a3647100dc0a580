export type Ordered = { order: number };

/** A copy in ascending `order`; equals stay as they were. */
export function sortByOrder<Item extends Ordered>(items: readonly Item[]): Item[] {
  return [...items].sort((a, b) => a.order - b.order);
}

/** An order that puts a moved item between its new neighbours until the server has renumbered them all. */
export function getOptimisticItemOrderForMove(from: number, to: number): number {
  return to > from ? to + 0.5 : to - 0.5;
}
