import { QelSpinner } from '@/components/qel/QelSpinner';
import { QelView } from '@/components/qel/QelView';
import { cn } from '@/theme/classNames';

/** A spinner in the middle of the room that the awaited content will take. */
export function LoadingArea({ className }: { className?: string }) {
  return (
    <QelView className={cn('grow items-center justify-center p-xl', className)}>
      <QelSpinner />
    </QelView>
  );
}
