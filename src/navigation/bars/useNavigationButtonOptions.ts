import { useEffect, useEffectEvent, useId, useMemo } from 'react';
import type { IconName } from '@/components/kit/media/Icon';
import { Font, type FontStyle } from '@/theme/typography';
import { toColorPair, type ThemeColor } from '../barStyles';
import { onLayerEvent } from '../layer/events';
import type { ComponentLayout, TopBarButton } from '../layer/types';
import { NavSpinner } from './NavSpinner';

export interface NavBarButton {
  text?: string;
  icon?: IconName;
  /** What a screen reader says for an icon; by default its usual meaning, such as "Add" for "plus". */
  accessibilityLabel?: string;
  color?: ThemeColor;
  enabled?: boolean;
  /** Shows a spinner in the button's place. */
  pending?: boolean;
  fontWeight?: Extract<FontStyle, 'book' | 'medium' | 'bold'>;
  /** A registered component to draw instead, from `makeLayoutComponent`. */
  component?: ComponentLayout;
  testID?: string;
  onPress?: () => unknown;
}

/** Turns a screen's button into the layer's, and hands its presses to the latest `onPress`. */
export function useNavigationButtonOptions(
  button: NavBarButton | null | undefined | false,
  extraOptions?: Partial<TopBarButton>,
): TopBarButton | undefined {
  const id = useId();
  const isPresent = !!button;
  const { text, icon, accessibilityLabel, color, enabled, pending, fontWeight, component, testID, onPress } =
    button || {};

  const handlePress = useEffectEvent(() => onPress?.());
  useEffect(
    () =>
      onLayerEvent('buttonPressed', ({ buttonId }) => {
        if (buttonId === id) handlePress();
      }),
    [id],
  );

  return useMemo(() => {
    if (!isPresent) return undefined;
    const drawn = pending ? { name: NavSpinner.componentName } : component;
    return {
      ...extraOptions,
      ...{ id, text, icon, accessibilityLabel, enabled, testID },
      color: color && toColorPair(color),
      fontFamily: Font[fontWeight ?? 'bold'].fontFamily,
      fontSize: Font.small.fontSize,
      component: drawn && { ...drawn, id: `${drawn.name}-${id}` },
    };
  }, [
    isPresent,
    extraOptions,
    id,
    text,
    icon,
    accessibilityLabel,
    color,
    enabled,
    pending,
    fontWeight,
    component,
    testID,
  ]);
}
