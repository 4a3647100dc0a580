import { useEffect, useEffectEvent, type RefObject } from 'react';

/** Presents a bottom sheet once, as soon as the component that holds it has shown. */
export function useAutoPresentSheet(
  sheetRef: RefObject<{ present: () => void } | null>,
  { onPresented }: { onPresented?: () => void } = {},
) {
  const present = useEffectEvent(() => {
    if (!sheetRef.current) return;
    sheetRef.current.present();
    onPresented?.();
  });

  useEffect(() => present(), []);
}
