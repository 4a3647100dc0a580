/*
 * Draws a heading and a list of labelled figures. The list gives each row to `Row`, which places
 * the dot and label at one side and `Value` at the other. Whether a row has `onPress` decides two
 * things in separate places: `Row` becomes a button, and `Value` gets its underline.
 */
import { memo, type ReactNode } from 'react';
import { View } from 'react-native';
import { Dot } from '@/components/kit/feedback/Dot';
import { DashedLine } from '@/components/kit/layout/DashedLine';
import { AnimateNumber } from '@/components/kit/motion/AnimateNumber';
import { Text } from '@/components/kit/text/Text';
import { QelPressable } from '@/components/qel/QelPressable';
import { QelText } from '@/components/qel/QelText';
import { cn } from '@/theme/classNames';
import { Font } from '@/theme/typography';

export interface ReportsSummaryRow {
  /** Unique within its card. */
  label: string;
  value: number;
  /**
   * Should accept any number, since an animated value may be handed to it between two figures.
   */
  formatter: (value: number) => string;
  dotColor?: string;
  valueColor?: string;
  /** Makes the row a button, with its value underlined. */
  onPress?: () => void;
  /** The value appears at once, for a row that changes between units. */
  noAnimate?: boolean;
}

function Value({ value, formatter, valueColor, noAnimate, onPress }: ReportsSummaryRow) {
  // Without a colour of its own the entry is `false`, which React Native skips, and the text keeps
  // its default colour.
  const style = [Font.base, Font.tabular, valueColor !== undefined && { color: valueColor }];
  const text = noAnimate ? (
    <Text style={style}>{formatter(value)}</Text>
  ) : (
    <AnimateNumber value={value} formatter={formatter} style={style} />
  );
  // The dashed line is a view of its own under the text, so a value that can't be pressed needs no
  // wrapper.
  if (!onPress) return text;
  return (
    <View className="pb-3xs">
      {text}
      <DashedLine />
    </View>
  );
}

function Row({ row, hasDivider }: { row: ReportsSummaryRow; hasDivider: boolean }) {
  // The divider belongs to the row above it. The list leaves it out for the last row, so three
  // rows have two lines.
  const className = cn(
    'flex-row items-center justify-between gap-default py-sm',
    hasDivider && 'border-b border-divider-primary',
  );
  const content = (
    <>
      <View className="shrink flex-row items-center gap-xs">
        {row.dotColor !== undefined && <Dot size={8} color={row.dotColor} />}
        <QelText className="shrink">{row.label}</QelText>
      </View>
      <Value {...row} />
    </>
  );
  // A row without an action stays a plain view, so that screen readers don't announce a button
  // that does nothing.
  if (!row.onPress) return <View className={className}>{content}</View>;
  return (
    <QelPressable role="button" onPress={row.onPress} className={cn(className, 'active:opacity-70')}>
      {content}
    </QelPressable>
  );
}

type Props = {
  title: string;
  subtitle?: string;
  /**
   * The list is memoized and compares this by reference, so a caller that builds a new array on
   * each render loses the benefit.
   */
  rows: readonly ReportsSummaryRow[];
  /** Beside the title. */
  badge?: ReactNode;
};

/** A few labelled figures under a report's chart. */
export const ReportsSummaryList = memo(function ReportsSummaryList({ title, subtitle, rows, badge }: Props) {
  return (
    <View className="bg-background-primary px-gutter pt-default pb-2xs">
      <View className="mb-2xs gap-3xs">
        <View className="flex-row flex-wrap items-center gap-xs">
          <QelText role="heading" aria-level={2} size="lg" weight="medium" className="shrink">
            {title}
          </QelText>
          {badge}
        </View>
        {!!subtitle && (
          <QelText size="sm" color="secondary">
            {subtitle}
          </QelText>
        )}
      </View>
      {rows.map((row, index) => (
        <Row key={row.label} row={row} hasDivider={index < rows.length - 1} />
      ))}
    </View>
  );
});
