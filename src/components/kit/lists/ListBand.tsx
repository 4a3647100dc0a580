import type { ReactNode } from 'react';
import { View } from 'react-native';
import { LIST_COLUMN } from '@/theme/pageColumn';
import { Text } from '../text/Text';

type Props = {
  title: string;
  /** At the other end: a text, or a figure of its own. */
  right?: ReactNode;
};

/** The heading over a run of rows in a list. */
export function ListBand({ title, right }: Props) {
  return (
    <View
      className="flex-row items-center justify-between gap-default bg-background-secondary px-default"
      style={[LIST_COLUMN, { height: ListBand.heightPx }]}
    >
      <Text
        role="heading"
        aria-level={2}
        size="small"
        fontStyle="medium"
        color="content.secondary"
        lines={1}
        className="shrink"
      >
        {title}
      </Text>
      {typeof right === 'string' ? (
        <Text size="small" color="content.secondary" lines={1}>
          {right}
        </Text>
      ) : (
        right
      )}
    </View>
  );
}

ListBand.heightPx = 36;
