/*
 * Shows a large value above a small label, which `accessible` joins into one element for screen
 * readers.
 */
import { View } from 'react-native';
import { QelText } from '@/components/qel/QelText';
import { gql } from '@/lib/graphQl/gql';
import type { InfoBlockFieldsFragment } from '@common/generated/graphql';
import type { BlockProps } from './types';

/** A longer value would reach beyond a small phone's edges. */
const MAX_LARGE_LENGTH = 13;

export function InfoBlock({ data: { value, label } }: BlockProps<InfoBlockFieldsFragment>) {
  // "$1,234,567.89" has 13 characters and stays large; a minus sign before it makes 14 and takes
  // the smaller size. No value counts as 0.
  const isLong = (value?.length ?? 0) > MAX_LARGE_LENGTH;
  // The line height is the same for both sizes, so the label doesn't move with the length.
  return (
    <View accessible className="items-center gap-2xs py-xl">
      <QelText
        size={isLong ? 'xl' : '3xl'}
        weight="medium"
        className="text-center tabular-nums"
        style={{ lineHeight: 40 }}
      >
        {value}
      </QelText>
      <QelText size="xs" weight="bold" className="text-center uppercase" style={{ letterSpacing: 1 }}>
        {label}
      </QelText>
    </View>
  );
}
InfoBlock.fragments = {
  InfoBlockFields: gql(`
    fragment InfoBlockFields on InfoBlock {
      label
      value
    }
  `),
};
