import type { ComponentProps, PropsWithChildren, ReactNode } from 'react';
import { RefreshControl } from 'react-native';
import { noop } from 'es-toolkit';
import { useLoading } from '@/lib/hooks/useLoading';
import { PAGE_COLUMN } from '@/theme/pageColumn';
import { ScrollView } from '../kit/layout/ScrollView';
import { QelView } from '../qel/QelView';

type Props = PropsWithChildren<{
  /** The figure, its chart and the chart's ranges. A chart may reach both edges, so they keep their own margin. */
  figure?: ReactNode;
}>;

/** A figure with its chart, and the cards under them. It can stand on top of a list. */
export function OverviewColumn({ figure, children }: Props) {
  return (
    <QelView className="gap-default pt-default pb-2xs">
      {figure}
      <QelView className="gap-default px-gutter">{children}</QelView>
    </QelView>
  );
}

/** An overview that scrolls by itself. */
export function OverviewPage({
  ref,
  onRefresh,
  ...column
}: Props & Pick<ComponentProps<typeof ScrollView>, 'ref'> & { onRefresh?: () => unknown }) {
  const [isRefreshing, refresh] = useLoading(() => onRefresh?.());
  return (
    <ScrollView
      ref={ref}
      contentContainerClassName="pb-lg"
      contentContainerStyle={PAGE_COLUMN}
      refreshControl={
        onRefresh && <RefreshControl refreshing={isRefreshing} onRefresh={() => void refresh().catch(noop)} />
      }
    >
      <OverviewColumn {...column} />
    </ScrollView>
  );
}
