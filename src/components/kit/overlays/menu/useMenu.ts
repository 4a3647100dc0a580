import { useCallback, useRef, useState } from 'react';

/** The state of a `MenuModal`. A chosen action runs after the menu has closed, so it is free to open something else. */
export function useMenu() {
  const [visible, setVisible] = useState(false);
  const chosen = useRef<(() => void) | undefined>(undefined);

  const open = useCallback(() => setVisible(true), []);
  const close = useCallback(() => setVisible(false), []);
  const choose = useCallback((action?: () => void) => {
    chosen.current = action;
    setVisible(false);
  }, []);
  const onClosed = useCallback(() => {
    const action = chosen.current;
    chosen.current = undefined;
    action?.();
  }, []);

  return { open, close, choose, modalProps: { visible, onRequestClose: close, onClosed } };
}
