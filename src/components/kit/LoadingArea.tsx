import { cn } from '@/theme/classNames';
import { QelSpinner } from '../qel/QelSpinner';
import { QelView } from '../qel/QelView';

/** A spinner in the middle of the room that the awaited content will take. */
export function LoadingArea({ className }: { className?: string }) {
  return (
    <QelView className={cn('grow items-center justify-center p-xl', className)}>
      <QelSpinner />
    </QelView>
  );
}
