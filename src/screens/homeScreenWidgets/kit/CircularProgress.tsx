/*
 * Draws a progress ring with an icon in its middle as one SVG string. The full background ring
 * comes first, the progress arc lies over it, and the icon or its placeholder comes last.
 */
import { escape } from 'es-toolkit';
import { SvgWidget } from '@/platform/homeScreenWidgets';

const CIRCLE_PROGRESS_SIZES = { large: 72, small: 48 };
const ICON_FONT_SIZES = { large: 20, small: 16 };

type CircularProgressProps = {
  size: keyof typeof CIRCLE_PROGRESS_SIZES;
  strokeWidth: number;
  strokeColor: string;
  /** From 0 to 1. */
  progress?: number;
  progressBackgroundColor: string;
  categoryIcon: string;
  showPlaceholder?: boolean;
};

/** A ring that fills clockwise from the right, around an icon. */
export function CircularProgress({
  size,
  strokeWidth,
  strokeColor,
  progress = 1,
  progressBackgroundColor,
  categoryIcon,
  showPlaceholder = false,
}: CircularProgressProps) {
  const width = CIRCLE_PROGRESS_SIZES[size];
  const center = width / 2;
  // A stroke is centred on its circle, so half its width is taken off to keep it inside the box:
  // at 72 wide with a stroke of 8 the radius is 32.
  const radius = (width - strokeWidth) / 2;
  const length = 2 * Math.PI * radius;

  const circle = (stroke: string, more = '') =>
    `<circle cx="${center}" cy="${center}" r="${radius}" fill="none" stroke="${stroke}" stroke-width="${strokeWidth}" ${more}/>`;
  // The text goes straight into markup, so it has to be escaped. Without an icon, a grey 16 by 16
  // square takes its place.
  const icon =
    showPlaceholder || !categoryIcon
      ? `<rect x="${center - 8}" y="${center - 8}" width="16" height="16" rx="2" fill="#e0e0e0"/>`
      : `<text x="${center}" y="${center}" dy="4" text-anchor="middle" font-size="${ICON_FONT_SIZES[size]}">${escape(categoryIcon)}</text>`;

  // One dash as long as the whole circle is shifted back by the part not reached: at 0.25 the
  // offset is three quarters of the length, and a quarter stays visible.
  return (
    <SvgWidget
      svg={`<svg xmlns="http://www.w3.org/2000/svg" width="${width}" height="${width}" viewBox="0 0 ${width} ${width}">${circle(progressBackgroundColor)}${circle(
        strokeColor,
        `stroke-dasharray="${length}" stroke-dashoffset="${length * (1 - progress)}" stroke-linecap="round"`,
      )}${icon}</svg>`}
      style={{ width, height: width }}
    />
  );
}
