import { useEffect, useMemo, useRef, type ComponentRef } from 'react';
import { Platform, View, type ViewProps } from 'react-native';

const IS_WEB = Platform.OS === 'web';

/** In a browser, takes the keyboard focus while it is active and hands it back afterwards. Phones do so themselves. */
export function FocusScope({ isActive = true, ...props }: ViewProps & { isActive?: boolean }) {
  const view = useRef<ComponentRef<typeof View>>(null);
  // Read while drawing: by the time of the effect, a field inside may have taken the focus.
  const opener = useMemo(() => (IS_WEB && isActive ? document.activeElement : null), [isActive]);

  useEffect(() => {
    const scope: unknown = view.current;
    if (!opener || !(scope instanceof HTMLElement)) return;
    if (!scope.contains(document.activeElement)) scope.focus({ preventScroll: true });

    // A frame later, when the opener is no longer covered; and not if what came next has taken the focus.
    return () =>
      void requestAnimationFrame(() => {
        const focused = document.activeElement;
        const isLost = focused === document.body || !!focused?.closest('[aria-hidden="true"]');
        if (isLost && opener instanceof HTMLElement) opener.focus({ preventScroll: true });
      });
  }, [opener]);

  return <View ref={view} tabIndex={-1} {...props} style={[{ outlineWidth: 0 }, props.style]} />;
}
