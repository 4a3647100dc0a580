/*
 * Registers the component of each block type when the module loads, then lays out a page's blocks
 * through `Block`, which looks them up. The same registry tells whether a component turns off the
 * scrolling around it, and that picks between a plain column and a scroll view.
 */
import { useMemo } from 'react';
import { StyleSheet, View } from 'react-native';
import { ScrollView } from '@/components/kit/layout/ScrollView';
import { spacePx } from '@/theme/tokens';
import { AccountsListBlock } from './AccountsListBlock';
import { Block } from './Block';
import { DividerBlock } from './DividerBlock';
import { GoalContributionsListBlock } from './GoalContributionsListBlock';
import { GroupBlock } from './GroupBlock';
import { HorizontalBarChartBlock } from './HorizontalBarChartBlock';
import { InfoBlock } from './InfoBlock';
import { MerchantsListBlock } from './MerchantsListBlock';
import { NetWorthChartBlock } from './NetWorthChartBlock';
import { PageTitleBlock } from './PageTitleBlock';
import { PieChartBlock } from './PieChartBlock';
import { getComponentForBlock, registerBlocks } from './registry';
import { ShareableBlock } from './ShareableBlock';
import { SparklineRowBlock } from './SparklineRowBlock';
import { StackedBarChartBlock } from './StackedBarChartBlock';
import { SuccessBlock } from './SuccessBlock';
import { TextBlock } from './TextBlock';
import { TransactionsListBlock } from './TransactionsListBlock';
import type { BlockRecord } from './types';

// Each key is the name by which a block is looked up, so renaming a component here unlinks it from
// its data. The registry can't import these itself: `GroupBlock` imports `Block`, which imports
// the registry, and that would close a circle.
registerBlocks({
  PageTitleBlock,
  TextBlock,
  HorizontalBarChartBlock,
  PieChartBlock,
  SparklineRowBlock,
  MerchantsListBlock,
  TransactionsListBlock,
  AccountsListBlock,
  GoalContributionsListBlock,
  NetWorthChartBlock,
  StackedBarChartBlock,
  GroupBlock,
  ShareableBlock,
  SuccessBlock,
  DividerBlock,
  InfoBlock,
});

/**
 * One shared array keeps the memo below from running again on each render without blocks.
 */
const NO_BLOCKS: BlockRecord[] = [];

/** Spreads blocks evenly down the room that there is, and scrolls unless one of them does so by itself. */
export function BlocksList({ blocks }: { blocks: readonly BlockRecord[] | null | undefined }) {
  const list = blocks ?? NO_BLOCKS;
  // A single such block is enough to stop the scrolling. A block of unknown type has no component
  // and doesn't count.
  const scrolls = useMemo(() => !list.some((block) => getComponentForBlock(block)?.DISABLE_PARENT_SCROLLING), [list]);
  const content = list.map((block, index) => <Block key={index} data={block} index={index} />);

  if (!scrolls) return <View style={[styles.column, styles.fixed]}>{content}</View>;
  return (
    <ScrollView style={styles.scroll} contentContainerStyle={[styles.column, styles.scrolling]}>
      {content}
    </ScrollView>
  );
}

/**
 * Without `flexGrow`, the scrolled content would be only as tall as its blocks, and `space-around`
 * would have no room to spread. `flexShrink` keeps the fixed column within its parent.
 */
const styles = StyleSheet.create({
  scroll: { flex: 1 },
  column: { justifyContent: 'space-around', paddingHorizontal: spacePx.xl },
  fixed: { flexShrink: 1 },
  scrolling: { flexGrow: 1, paddingBottom: spacePx.xl },
});
