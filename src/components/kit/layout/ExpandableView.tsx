/*
 * Shows or hides its children, with a short slide and fade on opening and none on closing.
 * `wasClosed` remembers whether the view has ever been closed, so that content open at first mount
 * doesn't animate.
 */
import { useState, type PropsWithChildren } from 'react';
import type { StyleProp, ViewStyle } from 'react-native';
import Animated, { useReducedMotion, type CSSAnimationProperties } from '@/platform/motion';
import { staticTheme } from '@/theme/tokens';

/**
 * Only `from` is given, so the animation ends at the element's own style.
 */
const REVEAL = {
  animationName: { from: { opacity: 0, transform: [{ translateY: -6 }] } },
  animationDuration: staticTheme.transition.defaultDurationMs,
  animationTimingFunction: 'ease-out',
} satisfies CSSAnimationProperties;

export type ExpandableViewProps = PropsWithChildren<{
  expanded: boolean;
  /** "persistent" keeps the children mounted, with their state, while they are hidden. */
  mode?: 'persistent';
  style?: StyleProp<ViewStyle>;
}>;

export function ExpandableView({ expanded, mode, style, children }: ExpandableViewProps) {
  const reducesMotion = useReducedMotion();
  // What is open from the start is simply there.
  const [wasClosed, setWasClosed] = useState(!expanded);
  // Set while rendering, which makes React render again at once; checking `wasClosed` first stops
  // this from looping. It stays true from then on.
  if (!expanded && !wasClosed) setWasClosed(true);

  if (!expanded && mode !== 'persistent') return null;
  return (
    <Animated.View style={[style, expanded ? wasClosed && !reducesMotion && REVEAL : { display: 'none' }]}>
      {children}
    </Animated.View>
  );
}
