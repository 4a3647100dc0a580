/*
 * Holds the colours a business can have, with their variants for the light and dark themes, and
 * two helpers that shift a hex colour. The swatches and the icon lookup are both derived from one
 * palette, so a colour added there reaches both.
 */
import { clamp } from 'es-toolkit';
import { newPalette, type LiteralColor, type UiTheme } from '@/theme/palettes';

type Pair = Record<UiTheme, LiteralColor>;

/** The square's fill, and the colours of a small, solid icon and of a larger, outlined one. */
type BusinessIconColors = { background: Pair; filled: Pair; outline: Pair };

const pair = (light: LiteralColor, dark: LiteralColor) => ({ light, dark });

export const HOUSEHOLD_COLORS: BusinessIconColors = {
  background: pair(...newPalette.gray3),
  filled: pair(...newPalette.gray9),
  outline: pair(...newPalette.gray11),
};

// A business stores the light background as its colour.
const PALETTE: Record<string, BusinessIconColors> = {
  orange: {
    background: pair('#ffc9b1', '#5B230D'),
    filled: pair('#D64700', '#FF9B73'),
    outline: pair('#592c1d', '#FFDBCC'),
  },
  lime: {
    background: pair('#e2f0bd', '#29371d'),
    filled: pair('#5c7c2f', '#bde56c'),
    outline: pair('#37401c', '#e3f7ba'),
  },
  teal: {
    background: pair('#b8eae0', '#084843'),
    filled: pair('#008573', '#0BD8B6'),
    outline: pair('#0d3d38', '#ADF0DD'),
  },
  blue: {
    background: pair('#b5e9f0', '#004558'),
    filled: pair('#107d98', '#4ccce6'),
    outline: pair('#0d3c48', '#b6ecf7'),
  },
  indigo: {
    background: pair('#d2deff', '#253974'),
    filled: pair('#3a5bc7', '#9eb1ff'),
    outline: pair('#1f2d5c', '#d6e1ff'),
  },
  purple: {
    background: pair('#ead5f9', '#48295c'),
    filled: pair('#8145b5', '#d19dff'),
    outline: pair('#402060', '#ecd9fa'),
  },
  pink: {
    background: pair('#f6cee7', '#591c47'),
    filled: pair('#c2298a', '#ff8dcc'),
    outline: pair('#651249', '#fdd1ea'),
  },
  brown: {
    background: pair('#ebdaca', '#3E3128'),
    filled: pair('#815E46', '#DBB594'),
    outline: pair('#3e332e', '#F2E1CA'),
  },
};

/**
 * Has to equal the light background of a palette entry, here orange. Otherwise a new business
 * would start with no swatch selected and no dark variant.
 */
export const DEFAULT_BUSINESS_ENTITY_COLOR = '#ffc9b1';

/**
 * The value is what gets saved with a business. Changing a light background in the palette
 * therefore cuts businesses saved with the old value off from their swatch and icon colours.
 */
export const BUSINESS_ENTITY_COLORS = Object.entries(PALETTE).map(([name, { background }]) => ({
  name,
  value: background.light,
}));

/** Keyed by a business's colour in lower case. */
export const BUSINESS_ENTITY_COLOR_ICON_COLORS: Partial<Record<string, BusinessIconColors>> = Object.fromEntries(
  Object.values(PALETTE).map((colors) => [colors.background.light, colors]),
);

/**
 * Expects six hex digits, since the channels are cut out at fixed bit positions. A step of -51
 * turns "#ffc9b1" into "#cc967e". Clamping keeps a channel within 0 to 255, and padding keeps a
 * small one at two digits, so 8 becomes "08".
 */
function shiftChannels(hex: string, step: number) {
  const rgb = Number.parseInt(hex.replace('#', ''), 16);
  const channels = [16, 8, 0].map((bits) => clamp(((rgb >> bits) & 0xff) + step, 0, 255));
  return `#${channels.map((channel) => channel.toString(16).padStart(2, '0')).join('')}`;
}

/** Lowers each channel of "#rrggbb" by `amount` (0 to 1) of its full range. */
export const darkenColor = (hex: string, amount: number) => shiftChannels(hex, -Math.round(255 * amount));
/**
 * Channels that reach the top stay there: "#ffc9b1" with 0.2 adds 51 and gives "#fffce4".
 */
export const lightenColor = (hex: string, amount: number) => shiftChannels(hex, Math.round(255 * amount));
