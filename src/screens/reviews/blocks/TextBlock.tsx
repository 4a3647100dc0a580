import type { TextStyle } from 'react-native';
import { Text } from '@/components/kit/text/Text';
import { gql } from '@/lib/graphQl/gql';
import { LINE_HEIGHT_MULTIPLIER, sizes } from '@/theme/typography';
import { useTheme } from '@/theme/useTheme';
import type { TextBlockFieldsFragment } from '@common/generated/graphql';
import { toReadableColor } from './toReadableColor';
import type { BlockProps } from './types';

/** Each face is a family of its own, so a weight chooses among those that there are. */
const toFace = (weight: string | null | undefined) =>
  weight === 'bold' || weight === 'medium' || Number(weight) >= 500 ? 'medium' : 'book';

export function TextBlock({ data }: BlockProps<TextBlockFieldsFragment>) {
  const theme = useTheme();
  const fontSize = data.fontSize ?? sizes.base;
  const style: TextStyle = { fontSize, lineHeight: fontSize * LINE_HEIGHT_MULTIPLIER };
  return (
    <Text fontStyle={toFace(data.fontWeight)} color={toReadableColor(data.color, theme)} style={style}>
      {data.content}
    </Text>
  );
}
TextBlock.fragments = {
  TextBlockFields: gql(`
    fragment TextBlockFields on TextBlock {
      content
      fontSize
      fontWeight
      color
    }
  `),
};
