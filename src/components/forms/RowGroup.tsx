import type { PropsWithChildren } from 'react';
import { View } from 'react-native';
import { QelText } from '../qel/QelText';

type Props = PropsWithChildren<{
  title?: string;
  /** Its rows are no fields, but those of a list, which begin nearer to the card's edge. */
  isList?: boolean;
}>;

/** Rows on one card, under a small title that begins where they do. */
export function RowGroup({ title, isList, children }: Props) {
  return (
    <View className="gap-xs">
      {!!title && (
        <QelText
          role="heading"
          aria-level={2}
          size="sm"
          weight="medium"
          color="secondary"
          className={isList ? 'px-default' : 'px-xl'}
        >
          {title}
        </QelText>
      )}
      <View className="overflow-hidden rounded-lg bg-background-primary shadow-sm">
        {/* Pushes the last row's divider out of sight, whichever row that is. */}
        <View className="-mb-px">{children}</View>
      </View>
    </View>
  );
}
