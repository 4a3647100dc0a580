/*
 * Turns sections of bars into the flat list a virtualized chart needs, and computes where each
 * cell lies from its type alone. Each entry carries an `itemType` tag, which the guards use to
 * tell bars from dividers and the layout uses to pick a width.
 */
import { spacePx } from '@/theme/tokens';
import type { BarRange } from './barGeometry';

/**
 * The layout trusts this width, so a bar cell has to be drawn exactly this wide.
 */
export const ITEM_WIDTH_PT = 30 + spacePx.default;

const BarChartItemType = { Bar: 'Bar', Divider: 'Divider' } as const;

export type BarRecord = { key: string; label: string };
export type BarSection<Bar extends BarRecord = BarRecord> = { data: readonly Bar[] };

export type BarItem<Bar> = Bar & { itemType: typeof BarChartItemType.Bar };
export type DividerItem = {
  itemType: typeof BarChartItemType.Divider;
  key: string;
  /** The newer section, drawn to the right. */
  beforeSectionIndex: number;
  afterSectionIndex: number;
};
export type BarChartItem<Bar> = BarItem<Bar> | DividerItem;

export type BarRenderArgs<Bar> = {
  item: BarItem<Bar>;
  index: number;
  isActive: boolean;
  /** The older neighbour, to the left. */
  previous?: BarChartItem<Bar>;
  /** The newer neighbour, to the right. */
  next?: BarChartItem<Bar>;
  range?: BarRange;
};

const isDividerItem = (item: { itemType: string } | undefined): item is DividerItem =>
  item?.itemType === BarChartItemType.Divider;

export const isBarItem = <Bar>(item: BarChartItem<Bar>): item is BarItem<Bar> => !isDividerItem(item);

/** The bars of all sections in one list, with a divider between each two sections. */
export function getListDataFromSections<Bar extends BarRecord>(sections: readonly BarSection<Bar>[]) {
  // Sections of two bars and one bar give bar, bar, `divider-0`, bar. The keys serve as list keys,
  // so bars need keys that are unique across all sections.
  return sections.flatMap(({ data }, index): BarChartItem<Bar>[] => {
    // The tag comes after the spread so that a field of the same name in the caller's data can't
    // replace it.
    const bars = data.map((bar) => ({ ...bar, itemType: BarChartItemType.Bar }));
    // The last section has no older one to be divided from, so a single section yields no divider.
    // An empty section before the last still yields one.
    if (index === sections.length - 1) return bars;
    return [
      ...bars,
      {
        itemType: BarChartItemType.Divider,
        key: `divider-${index}`,
        beforeSectionIndex: index,
        afterSectionIndex: index + 1,
      },
    ];
  });
}

/** Places every cell without measuring. */
export function getItemLayout(dividerWidth: number) {
  return (items: ArrayLike<{ itemType: string }> | null | undefined, index: number) => {
    // Whatever isn't a bar, a position past the end included, counts as a divider.
    const lengthAt = (position: number) =>
      items?.[position]?.itemType === BarChartItemType.Bar ? ITEM_WIDTH_PT : dividerWidth;
    if (!items) return { length: dividerWidth, offset: 0, index };

    let offset: number = spacePx.xl;
    // Adds up the cells before `index`, as the two widths differ. In a list of bar, bar, divider,
    // bar, index 3 starts at `spacePx.xl` plus two bar widths and one divider width.
    for (let position = 0; position < index; position++) offset += lengthAt(position);
    return { length: lengthAt(index), offset, index };
  };
}
