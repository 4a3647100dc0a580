export type Span = { start: number; end: number };

/**
 * The indexes to hide so that no two shown spans come closer than `gap`. The preserved one always shows, and the
 * nearer a span stands to it in the list, the better its claim. Spans not yet measured are left alone.
 */
export function findCollisions(spans: readonly (Span | undefined)[], preservedIndex: number, gap: number): number[] {
  const distance = (index: number) => Math.abs(index - preservedIndex);
  const shown: Span[] = [];
  const hidden: number[] = [];

  for (const index of [...spans.keys()].sort((a, b) => distance(a) - distance(b))) {
    const span = spans[index];
    if (!span) continue;
    if (shown.some((other) => span.start < other.end + gap && other.start < span.end + gap)) hidden.push(index);
    else shown.push(span);
  }
  return hidden;
}
