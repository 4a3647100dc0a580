import { useCallback, useRef } from 'react';
import { ActionSheet, type ActionSheetHandle, type ActionSheetProps } from './ActionSheet';

/** Gives a sheet to draw and the function that opens it. Both keep their identity, so the first serves as a component. */
export function useActionSheet() {
  const handle = useRef<ActionSheetHandle>(null);
  const render = useCallback((props: Omit<ActionSheetProps, 'ref'>) => <ActionSheet {...props} ref={handle} />, []);
  const show = useCallback(() => handle.current?.show(), []);
  return [render, show] as const;
}
