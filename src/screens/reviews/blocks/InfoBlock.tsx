import { View } from 'react-native';
import { QelText } from '@/components/qel/QelText';
import { gql } from '@/lib/graphQl/gql';
import type { InfoBlockFieldsFragment } from '@common/generated/graphql';
import type { BlockProps } from './types';

export function InfoBlock({ data: { value, label } }: BlockProps<InfoBlockFieldsFragment>) {
  return (
    <View accessible className="items-center gap-2xs py-xl">
      <QelText size="3xl" weight="medium" className="text-center tabular-nums" style={{ lineHeight: 40 }}>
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
