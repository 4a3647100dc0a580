import { useCallback } from 'react';
import { useTheme } from '@/theme/useTheme';
import type { LayerColor, Options } from '../types';

/** Gives a function that picks the member of a colour pair for the appearance in force. */
export function useLayerColor() {
  const { uiTheme } = useTheme();
  return useCallback(
    (color: LayerColor | undefined) => (typeof color === 'object' ? color[uiTheme] : color),
    [uiTheme],
  );
}

export const backgroundOf = ({ layout }: Options) => layout?.componentBackgroundColor ?? layout?.backgroundColor;
