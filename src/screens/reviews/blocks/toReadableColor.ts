import { getContrast, mix } from 'color2k';
import type { BaseTheme } from '@/theme/Theme';

const READABLE_CONTRAST = 4.5;
const STEP = 0.1;

/** The colour that the server chose, as far toward the theme's text colour as text on a page of this theme needs. */
export function toReadableColor(color: string | null | undefined, { color: { text, white: page } }: BaseTheme) {
  if (!color) return text;
  let share = 0;
  let ink = color;
  while (share < 1 && getContrast(ink, page) < READABLE_CONTRAST) {
    share += STEP;
    ink = mix(color, text, Math.min(1, share));
  }
  return ink;
}
