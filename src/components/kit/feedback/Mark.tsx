/*
 * Draws the mark's path as an SVG, in the given colour or in the theme's orange.
 */
import Svg, { Path, type SvgProps } from 'react-native-svg';
import { MARK_PATH } from '@/components/icons/brandMark';
import { useTheme } from '@/theme/useTheme';

/**
 * The SVG's own colour prop is replaced by a plain string, so that it can be used directly as the
 * fill.
 */
export type MarkProps = Omit<SvgProps, 'color'> & { color?: string; size?: number };

/** The brand mark. */
export function Mark({ color, size = 28, ...props }: MarkProps) {
  const theme = useTheme();
  // The view box is wider than high, so at size 28 the drawing leaves 2 free above and below. The
  // other props come last and can override these.
  return (
    <Svg width={size} height={size} viewBox="0 0 28 24" fill="none" aria-hidden {...props}>
      <Path d={MARK_PATH} fill={color ?? theme.color.orange9} fillRule="evenodd" />
    </Svg>
  );
}
