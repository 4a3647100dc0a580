import { useEffect, useRef } from 'react';

/** `current` tells a running submission whether its form is still there to show how it ended. */
export function useIsOpen() {
  const isOpen = useRef(true);
  useEffect(() => {
    isOpen.current = true;
    return () => void (isOpen.current = false);
  }, []);
  return isOpen;
}
