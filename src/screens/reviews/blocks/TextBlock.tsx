import { View, type TextStyle } from 'react-native';
import { Dot } from '@/components/kit/feedback/Dot';
import { Text } from '@/components/kit/text/Text';
import { gql } from '@/lib/graphQl/gql';
import { LINE_HEIGHT_MULTIPLIER, sizes } from '@/theme/typography';
import type { TextBlockFieldsFragment } from '@common/generated/graphql';
import type { BlockProps } from './types';

/** Each face is a family of its own, so a weight chooses among those that there are. */
const toFace = (weight: string | null | undefined) =>
  weight === 'bold' || weight === 'medium' || Number(weight) >= 500 ? 'medium' : 'book';

/** A text with a colour names what a chart draws in it: the text stays dark, and has a dot. */
export function TextBlock({ data }: BlockProps<TextBlockFieldsFragment>) {
  const fontSize = data.fontSize ?? sizes.base;
  const style: TextStyle = { fontSize, lineHeight: fontSize * LINE_HEIGHT_MULTIPLIER };
  const text = (
    <Text fontStyle={toFace(data.fontWeight)} color="content.primary" style={style}>
      {data.content}
    </Text>
  );
  if (!data.color) return text;
  return (
    <View className="flex-row items-center gap-xs">
      <Dot size={10} color={data.color} />
      {text}
    </View>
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
