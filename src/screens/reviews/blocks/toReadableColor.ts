import { getContrast, mix } from 'color2k';
import type { LiteralColor } from '@/theme/colors';
import type { BaseTheme } from '@/theme/Theme';

const READABLE_CONTRAST = 4.5;
const STEP = 0.1;

/** The colour that the server chose, as far toward the theme's text colour as text on a page of this theme needs. */
export function toReadableColor(color: string | null | undefined, { variables }: BaseTheme) {
  const { content, background } = variables.color;
  if (!color) return content.primary;
  let share = 0;
  let ink = color as LiteralColor;
  while (share < 1 && getContrast(ink, background.primary) < READABLE_CONTRAST) {
    share += STEP;
    ink = mix(color, content.primary, Math.min(1, share)) as LiteralColor;
  }
  return ink;
}
