import { useRef } from 'react';
import type { Write } from '@/lib/graphQl/writes';
import { useOnRouteBlur, useOnRouteFocus } from '@/navigation/useOnRouteFocus';
import { useAfterTransactionWrites } from './useAfterTransactionWrites';

/**
 * Runs `revalidate` when the screen comes back into view, and when a write to transactions is answered
 * while it is in view: a slow edit can outlast the screen on which it was made.
 * `onWrite` hears of every such write first, in view or not.
 */
export function useRevalidation(revalidate: () => void, onWrite?: (write: Write) => void) {
  const isCovered = useRef(false);

  useOnRouteBlur(() => {
    isCovered.current = true;
  });
  useOnRouteFocus(() => {
    if (isCovered.current) revalidate();
    isCovered.current = false;
  });

  useAfterTransactionWrites((write) => {
    onWrite?.(write);
    if (!isCovered.current) revalidate();
  });
}
