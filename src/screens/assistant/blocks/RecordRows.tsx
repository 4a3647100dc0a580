import { range } from 'es-toolkit';
import { useState, type FunctionComponent, type ReactNode } from 'react';
import { View } from 'react-native';
import { InlineError } from '@/components/kit/feedback/InlineError';
import { QelPressable } from '@/components/qel/QelPressable';
import { QelSkeleton } from '@/components/qel/QelSkeleton';
import { QelText } from '@/components/qel/QelText';
import { cn } from '@/theme/classNames';
import type { BlockRendererProps } from '../components/BlockRenderer';
import type { IdsData } from './blockDefinitions';
import { MessageCard } from './MessageCard';

const PREVIEW_LIMIT = 5;
const ROW_HEIGHT = 56;

function LoadingCard({ rowCount, rowHeight }: { rowCount: number; rowHeight: number }) {
  return (
    <MessageCard>
      <View role="status" aria-label="Loading">
        {range(Math.min(rowCount, PREVIEW_LIMIT)).map((index) => (
          <View
            key={index}
            className={cn('flex-row items-center gap-sm px-default', index > 0 && 'border-t border-divider-primary')}
            style={{ height: rowHeight }}
          >
            <QelSkeleton.Circle className="w-8" />
            <QelSkeleton.Text className="h-3.5 w-2/5 self-center" />
            <View className="flex-1" />
            <QelSkeleton.Text className="h-3.5 w-16 self-center" />
          </View>
        ))}
      </View>
    </MessageCard>
  );
}

/** Draws a component once the block names any records. An empty list of ids must reach no query: it could mean all. */
export const whenIdsAreKnown = (Records: FunctionComponent<IdsData>) =>
  function Block({ data: { ids }, incomplete }: BlockRendererProps<IdsData>) {
    if (ids.length > 0) return <Records ids={ids} />;
    return incomplete && <LoadingCard rowCount={1} rowHeight={ROW_HEIGHT} />;
  };

/** The records that were found, in the order in which the block names them. */
export function pickByIds<Item extends { id: string }>(ids: readonly string[], items?: readonly Item[]) {
  const found = new Map(items?.map((item) => [item.id, item]));
  return items && ids.flatMap((id) => found.get(id) ?? []);
}

interface Props<Item> {
  /** What has been found. Nothing while the first load runs. */
  items: readonly Item[] | undefined;
  /** How many rows to hold room for meanwhile. */
  expectedCount: number;
  rowHeight: number;
  renderRow: (item: Item, isFirst: boolean) => ReactNode;
  hasFailed: boolean;
  onRetry: () => unknown;
  /** Says what is missing: "These transactions". */
  name: string;
}

/** A card of the records that a block names: the first five, and a button that shows the others. */
export function RecordRows<Item>({
  items,
  expectedCount,
  rowHeight,
  renderRow,
  hasFailed,
  onRetry,
  name,
}: Props<Item>) {
  const [isExpanded, setIsExpanded] = useState(false);

  if (!items) {
    if (!hasFailed) return <LoadingCard rowCount={expectedCount} rowHeight={rowHeight} />;
    return (
      <MessageCard>
        <InlineError className="p-default" onRetry={onRetry} />
      </MessageCard>
    );
  }

  if (items.length === 0) {
    return (
      <MessageCard className="p-default">
        <QelText size="sm" color="secondary">
          {name} can’t be found any more.
        </QelText>
      </MessageCard>
    );
  }

  return (
    <MessageCard>
      {(isExpanded ? items : items.slice(0, PREVIEW_LIMIT)).map((item, index) => renderRow(item, index === 0))}
      {items.length > PREVIEW_LIMIT && (
        <QelPressable
          aria-expanded={isExpanded}
          onPress={() => setIsExpanded(!isExpanded)}
          className="min-h-11 items-center justify-center border-t border-divider-primary active:bg-background-primary-hover web:hover:bg-background-primary-hover"
        >
          <QelText size="sm" weight="medium" color="link">
            {isExpanded ? 'View less' : `View all (${items.length})`}
          </QelText>
        </QelPressable>
      )}
    </MessageCard>
  );
}
