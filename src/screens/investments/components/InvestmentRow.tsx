/*
 * Lays out a row with an optional logo, names in the middle and figures at the right. The content
 * is built once and then wrapped in a plain or a pressable view, so both kinds of row line up in a
 * list.
 */
import type { ReactNode } from 'react';
import { View } from 'react-native';
import type { Maybe } from '@common/lib/guards';
import { QelPressable } from '@/components/qel/QelPressable';
import { QelText, type QelTextWeight } from '@/components/qel/QelText';
import { cn } from '@/theme/classNames';

interface Props {
  logo?: ReactNode;
  title: string;
  titleWeight?: QelTextWeight;
  /** Follows the title on its line. */
  mark?: ReactNode;
  subtitle?: Maybe<string>;
  amount?: string;
  /** Stands under the amount. */
  detail?: ReactNode;
  className?: string;
  onPress?: () => void;
}

const ROW =
  'min-h-16 flex-row items-center gap-sm border-b border-divider-primary bg-background-primary px-default py-xs';

/** The layout that securities, holdings and their accounts share: two lines of names, and figures at the right. */
export function InvestmentRow(props: Props) {
  const { logo, title, titleWeight = 'medium', mark, subtitle, amount, detail, className, onPress } = props;
  // Empty strings count as absent: the !! keeps them from landing as bare text in a View, which
  // React Native doesn't accept. A detail that is a string gets the small secondary style, while
  // any other node is drawn as it is and must bring its own text component. The min-w-0 and shrink
  // classes let long names be cut off instead of pushing the figures out.
  const content = (
    <>
      {logo}
      <View className="min-w-0 flex-1 gap-3xs">
        <View className="flex-row items-center gap-xs">
          <QelText size="sm" weight={titleWeight} numberOfLines={1} className="shrink">
            {title}
          </QelText>
          {mark}
        </View>
        {!!subtitle && (
          <QelText size="xs" color="secondary" numberOfLines={1}>
            {subtitle}
          </QelText>
        )}
      </View>
      <View className="items-end gap-3xs">
        {!!amount && (
          <QelText size="sm" weight="medium" className="tabular-nums">
            {amount}
          </QelText>
        )}
        {typeof detail === 'string' ? (
          <QelText size="xs" color="secondary" numberOfLines={1} className="tabular-nums">
            {detail}
          </QelText>
        ) : (
          detail
        )}
      </View>
    </>
  );

  // A row that leads nowhere isn't offered as something to press.
  if (!onPress) return <View className={cn(ROW, className)}>{content}</View>;
  // The arrow function drops the press event, so a handler with optional parameters doesn't
  // receive it as an argument.
  return (
    <QelPressable
      onPress={() => onPress()}
      className={cn(ROW, 'active:bg-background-primary-hover web:hover:bg-background-primary-hover', className)}
    >
      {content}
    </QelPressable>
  );
}
