/*
 * Makes shadow styles of two kinds. Some are functions that read their colour from the theme they
 * are given, and on Android those under `Shadow` answer with an elevation instead. The others,
 * from `base` to `overlay`, are plain objects built once from the light theme, so they neither
 * follow the appearance nor vary by platform.
 */
import { Platform } from 'react-native';
import { rgba } from './colors';
import { lightTheme, type BaseTheme } from './Theme';

type ThemeProps = { theme: BaseTheme };
type ShadowColor = keyof BaseTheme['variables']['color']['shadow'];

const cast =
  (geometry: string, color: ShadowColor) =>
  ({ theme }: ThemeProps) => ({ boxShadow: `${geometry} ${theme.variables.color.shadow[color]}` });

/** Shadows in the current theme's colours: `style={Shadow.small({ theme })}`. */
export const boxShadow = {
  none: () => ({ boxShadow: 'none' }),
  small: cast('0px 1px 2px', 'small'),
  medium: cast('0px 2px 4px', 'medium'),
  large: cast('0px 3px 6px', 'large'),
  inset: cast('inset 0px 2px 4px', 'inset'),
  card: cast('0px 2px 4px', 'medium'),
  upcast: cast('0px -2px 4px', 'upcast'),
};

const byPlatform = (shadow: ReturnType<typeof cast>, elevation: number) => (props: ThemeProps) =>
  Platform.OS === 'android' ? { elevation } : shadow(props);

const preset = (opacity: number, offsetY: number, blur: number) => ({
  boxShadow: `0px ${offsetY}px ${blur}px ${rgba(lightTheme.variables.color.content.primary, opacity)}`,
});

/**
 * Captures the first length with its space, then the number of the second: '0px -4px 8px' gives
 * '0px ' and '-4', which `invertY` turns into '0px 4px 8px'.
 */
const VERTICAL_OFFSET = /^(\S+ )(-?[\d.]+)/;

export const Shadow = {
  small: byPlatform(boxShadow.small, 1),
  medium: byPlatform(boxShadow.medium, 2),
  large: byPlatform(boxShadow.large, 4),
  upcast: byPlatform(boxShadow.upcast, 4),
  inset: byPlatform(boxShadow.inset, 2),

  base: preset(0.03, 4, 8),
  heavy: preset(0.08, -4, 8),
  nav: preset(0.05, -4, 8),
  toast: preset(0.16, 16, 40),
  card: preset(0.21, 0, 27),
  avatar: preset(0.16, 3, 6),
  overlay: preset(0.08, -4, 4),

  invertY: <Style extends { boxShadow: string }>(style: Style): Style => ({
    ...style,
    boxShadow: style.boxShadow.replace(VERTICAL_OFFSET, (_, x: string, y: string) => `${x}${-Number(y)}`),
  }),
};
