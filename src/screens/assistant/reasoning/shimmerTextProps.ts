import { Font } from '@/theme/typography';

export interface ShimmerTextProps {
  children: string;
  /** Names of the theme's colours. */
  colors?: readonly [string, string];
}

export const SHIMMER_FONT = [Font.small, Font.medium];
