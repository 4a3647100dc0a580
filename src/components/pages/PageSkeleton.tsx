/*
 * Draws grey placeholders in the outline of a page that is still loading. `PageSkeleton` looks up
 * one of three layouts by name and clips it to the space it has. The list and the cards leave
 * their rows to `RowsSkeleton` and share one row height, while the groups draw their own rows.
 * `CardSkeleton` can also be used by itself.
 */
import { range } from 'es-toolkit';
import { View } from 'react-native';
import { PAGE_COLUMN } from '@/theme/pageColumn';
import { RowsSkeleton } from '../kit/feedback/RowsSkeleton';
import { QelSkeleton } from '../qel/QelSkeleton';

/**
 * Shared by the overview card and the groups, so that both have the same corners and shadow.
 */
const CARD = 'overflow-hidden rounded-lg bg-background-primary shadow-sm';
const LIST_ROW_HEIGHT = 56;
/**
 * Uneven widths, so the labels look like words of different lengths. They are read by row index,
 * so a group can have at most four rows before one is left without a width.
 */
const LABEL_WIDTHS = ['28%', '36%', '22%', '32%'] as const;

/** A card of rows under a title, as overviews have them. */
export function CardSkeleton({ rows = 4 }: { rows?: number }) {
  return (
    <View className={CARD}>
      <View className="h-14 flex-row items-center justify-between px-default">
        <QelSkeleton className="h-4 w-28 rounded-sm" />
        <QelSkeleton className="h-4 w-20 rounded-sm" />
      </View>
      <RowsSkeleton count={rows} rowHeight={LIST_ROW_HEIGHT} />
    </View>
  );
}

/** As a `PageBody` with its `RowGroup`s. */
function GroupsSkeleton() {
  // Two cards, of three and four rows. The number is also the key of its card, so two groups of
  // the same size would clash.
  return (
    <View role="progressbar" aria-label="Loading" className="w-full max-w-form gap-default self-center p-gutter">
      {[3, 4].map((rows) => (
        <View key={rows} className={CARD}>
          {range(rows).map((index) => (
            <View key={index} className="h-13 flex-row items-center justify-between px-default">
              <QelSkeleton className="h-4 rounded-sm" style={{ width: LABEL_WIDTHS[index] }} />
              <QelSkeleton className="h-4 w-24 rounded-sm" />
            </View>
          ))}
        </View>
      ))}
    </View>
  );
}

/**
 * Runs to the edges of the page column, without a gutter or cards.
 */
function ListSkeleton() {
  return (
    <View className="bg-background-primary" style={PAGE_COLUMN}>
      <RowsSkeleton count={8} rowHeight={LIST_ROW_HEIGHT} />
    </View>
  );
}

/**
 * A line for the figure, a block for its chart, and one card with its default of four rows.
 */
function OverviewSkeleton() {
  return (
    <View className="gap-default p-gutter" style={PAGE_COLUMN}>
      <QelSkeleton className="h-8 w-44 rounded-sm" />
      <QelSkeleton className="h-44" />
      <CardSkeleton />
    </View>
  );
}

/**
 * The keys are the values that `shape` accepts, so a layout added here is allowed there at once.
 */
const SHAPES = { groups: GroupsSkeleton, list: ListSkeleton, overview: OverviewSkeleton };

/** Stands for a page while it loads: groups of rows, one long list, or a figure and its chart over cards. */
export function PageSkeleton({ shape }: { shape: keyof typeof SHAPES }) {
  // The capital is needed: JSX takes a lower-case tag for a built-in element rather than a
  // variable.
  const Shape = SHAPES[shape];
  return (
    <View className="flex-1 overflow-hidden">
      <Shape />
    </View>
  );
}
