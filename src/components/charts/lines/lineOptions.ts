import { upperFirst, words } from 'es-toolkit';
import type { LegendItem } from '../legend/ChartLegendItem';

export type LineOption = {
  lineColor: string;
  /** Outlines a line that is too pale for what it lies on. */
  edgeColor?: string;
  legendName?: string;
  isDashed?: boolean;
  strokeWidth?: number;
  hasArea?: boolean;
};

type Line = readonly [key: string, option: LineOption];

/** Each key with the option at its position, as far as both lists reach. */
export const pairLines = (keys: readonly string[], options: readonly LineOption[]) =>
  keys.flatMap((key, index): Line[] => (options[index] ? [[key, options[index]]] : []));

/** A line without a `legendName` is named after its key: `previousBalance` gives "Previous balance". */
export function getLegendItemsForLines(lines: readonly Line[]): LegendItem[] {
  return lines.map(([key, { legendName, lineColor, edgeColor, isDashed }]) => ({
    name: legendName ?? upperFirst(words(key).join(' ').toLowerCase()),
    color: lineColor,
    edgeColor,
    isDashed,
  }));
}
