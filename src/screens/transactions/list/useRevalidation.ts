import { useEffect, useEffectEvent, useRef } from 'react';
import { onWriteAnswered } from '@/lib/graphQl/writes';
import { useOnRouteBlur, useOnRouteFocus } from '@/navigation/useOnRouteFocus';

/**
 * Runs `revalidate` when the screen comes back into view, and when a write to transactions is answered
 * while it is in view: a slow edit can outlast the screen on which it was made.
 */
export function useRevalidation(revalidate: () => void) {
  const isCovered = useRef(false);

  useOnRouteBlur(() => {
    isCovered.current = true;
  });
  useOnRouteFocus(() => {
    if (isCovered.current) revalidate();
    isCovered.current = false;
  });

  const handleWrite = useEffectEvent((operationName: string) => {
    if (!isCovered.current && operationName.includes('Transaction')) revalidate();
  });
  useEffect(() => onWriteAnswered((operationName) => handleWrite(operationName)), []);
}
