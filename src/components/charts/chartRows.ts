/** One point of a chart: its x field and a number for each series. */
export type ChartRow = Readonly<Record<string, unknown>>;

/** A field's number, or null where the row has none: the engine leaves a gap there. */
export function readValue(row: ChartRow, key: string): number | null {
  const value = row[key];
  return typeof value === 'number' && Number.isFinite(value) ? value : null;
}

export function readCategory(row: ChartRow | undefined, key: string): string {
  const value = row?.[key];
  return typeof value === 'string' || typeof value === 'number' ? String(value) : '';
}
