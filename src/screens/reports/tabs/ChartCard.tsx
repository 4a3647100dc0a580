import type { ReactNode } from 'react';
import { View } from 'react-native';
import { InlineError } from '@/components/kit/feedback/InlineError';
import { cn } from '@/theme/classNames';

type Props = {
  /** What a report's query says of itself. */
  state: { isCurrent: boolean; isLoading: boolean; hasFailed: boolean; refetch: () => unknown };
  className?: string;
  children?: ReactNode;
};

/** The card of a report's chart. The one before stays, paler, while another loads. */
export function ChartCard({ state: { isCurrent, isLoading, hasFailed, refetch }, className, children }: Props) {
  return (
    <View
      aria-busy={!isCurrent && !hasFailed}
      className={cn(
        'rounded-lg bg-background-primary p-default shadow-sm',
        !isCurrent && !isLoading && !hasFailed && 'opacity-50',
        className,
      )}
    >
      {hasFailed ? <InlineError message="We couldn't load this report." onRetry={refetch} /> : children}
    </View>
  );
}
