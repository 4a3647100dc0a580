/*
 * Defines the shape of a tag and the hues offered for it, and resolves those hues to colours of
 * the given theme.
 */
import { resolveColor } from '@/theme/colors';
import type { BaseTheme } from '@/theme/Theme';
import { randomArrayElement } from '@common/lib/random';

export { sortByOrder as sortTags } from '@common/lib/ordering';

export type TransactionTag = { id: string; name: string; color: string; order: number; transactionCount?: number };

/** The size of a tag's dot in a list of options. */
export const DOT_SIZE_PT = 16;

/**
 * `TagHue` is derived from this list, and `resolveColor` gets 'tag.red' for 'red', so a new hue
 * needs a theme colour of that name too.
 */
export const TAG_HUES = [
  'red',
  'orange',
  'yellow',
  'lime',
  'mint',
  'sky',
  'green',
  'blue',
  'indigo',
  'purple',
  'pink',
  'brown',
] as const;
export type TagHue = (typeof TAG_HUES)[number];

export const getTagColor = (hue: TagHue, theme: BaseTheme) => resolveColor(`tag.${hue}`, theme);

export const getTagColors = (theme: BaseTheme) => TAG_HUES.map((hue) => getTagColor(hue, theme));

export const getRandomTagColor = (theme: BaseTheme) => getTagColor(randomArrayElement(TAG_HUES), theme);

/**
 * `icon` carries the colour string itself, not an element to draw.
 */
export const getOptionFromTag = ({ id, name, color }: Omit<TransactionTag, 'order'>) => ({
  value: id,
  label: name,
  icon: color,
});
