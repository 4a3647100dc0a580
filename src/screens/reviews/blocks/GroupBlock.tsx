/*
 * Draws its children through `Block`, so a group can hold any registered block, even another
 * group.
 */
import { View } from 'react-native';
import { gql } from '@/lib/graphQl/gql';
import { Block } from './Block';
import type { BlockProps, BlockRecord } from './types';

interface GroupData {
  centered?: boolean | null;
  children?: readonly BlockRecord[] | null;
}

/**
 * The index starts again at 0 in each group, so delays counted from it do too. Missing children
 * leave an empty view.
 */
export function GroupBlock({ data: { centered, children } }: BlockProps<GroupData>) {
  return (
    <View className={centered ? 'items-center' : undefined}>
      {children?.map((child, index) => (
        <Block key={index} data={child} index={index} />
      ))}
    </View>
  );
}
GroupBlock.fragments = {
  GroupBlockFields: gql(`
    fragment GroupBlockFields on GroupBlock {
      centered
    }
  `),
};
