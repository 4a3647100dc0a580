import { useEffect, useLayoutEffect, useRef, type ComponentRef } from 'react';
import { Platform, View, type ViewProps } from 'react-native';

const IS_WEB = Platform.OS === 'web';

/** In a browser, takes the keyboard focus while it is active and hands it back afterwards. Phones do so themselves. */
export function FocusScope({ isActive = true, ...props }: ViewProps & { isActive?: boolean }) {
  const view = useRef<ComponentRef<typeof View>>(null);
  const opener = useRef<Element | null>(null);

  useLayoutEffect(() => {
    if (!IS_WEB || !isActive || !(view.current instanceof HTMLElement)) return;
    // A field inside may have taken the focus already.
    if (view.current.contains(document.activeElement)) return;
    opener.current = document.activeElement;
    view.current.focus({ preventScroll: true });
  }, [isActive]);

  // Later than the effect above: the opener cannot take the focus until it is uncovered.
  useEffect(() => {
    if (!IS_WEB || !isActive) return;
    return () => {
      if (opener.current instanceof HTMLElement) opener.current.focus({ preventScroll: true });
    };
  }, [isActive]);

  return <View ref={view} tabIndex={-1} {...props} style={[{ outlineWidth: 0 }, props.style]} />;
}
