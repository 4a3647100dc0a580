/*
 * Props and font that the native and the web ShimmerText share.
 */
import type { ColorName } from '@/theme/colors';
import { Font } from '@/theme/typography';

export interface ShimmerTextProps {
  children: string;
  colors?: readonly [ColorName, ColorName];
}

export const SHIMMER_FONT = [Font.small, Font.medium];
