/*
 * Turns layout props into a style object for a `View`. Flags are applied first, then the other
 * props in the order given, then `borderBottom`, and last the caller's `style`, so each step can
 * override the one before. The name of a prop picks its resolver through a set of patterns; a prop
 * that matches none, such as `children` or `ref`, goes to the view unchanged.
 */
import type { ComponentRef, Ref } from 'react';
import { View, type ViewProps, type ViewStyle } from 'react-native';
import { resolveColor, type ColorName } from '@/theme/colors';
import { Radius } from '@/theme/styleHelpers';
import type { Theme } from '@/theme/Theme';
import { useTheme } from '@/theme/useTheme';

type PositiveSpacing = Exclude<keyof Theme['spacing'], '-default'>;
/**
 * Negative names come from this prefix, which is why the theme key that already has one is left
 * out above.
 */
type SpacingName = PositiveSpacing | `-${PositiveSpacing}`;

type Side = '' | 'Horizontal' | 'Vertical' | 'Top' | 'Bottom' | 'Left' | 'Right';
type Length = number | `${number}` | `${number}px` | `${number}%` | 'full';

// In the order in which they are applied, so that `center` gives way to a more exact flag.
const FLAGS = {
  center: { alignItems: 'center', justifyContent: 'center' },
  row: { flexDirection: 'row' },
  rowReverse: { flexDirection: 'row-reverse' },
  column: { flexDirection: 'column' },
  wrap: { flexWrap: 'wrap' },
  alignStart: { alignItems: 'flex-start' },
  alignCenter: { alignItems: 'center' },
  alignEnd: { alignItems: 'flex-end' },
  alignBaseline: { alignItems: 'baseline' },
  justifyStart: { justifyContent: 'flex-start' },
  justifyCenter: { justifyContent: 'center' },
  justifyEnd: { justifyContent: 'flex-end' },
  justifyBetween: { justifyContent: 'space-between' },
  justifyEvenly: { justifyContent: 'space-evenly' },
  full: { flex: 1 },
} satisfies Record<string, ViewStyle>;

export type FlexContainerProps = ViewProps &
  Partial<
    Record<keyof typeof FLAGS, boolean> &
      Record<'gap' | `padding${Side}` | `margin${Side}`, SpacingName> &
      Record<'backgroundColor' | 'borderColor' | 'borderBottomColor', ColorName> &
      Record<'borderRadius' | 'borderBottomLeftRadius' | 'borderBottomRightRadius', keyof typeof Radius> &
      Record<'width' | 'height' | 'minWidth', Length>
  > &
  Pick<
    ViewStyle,
    'flex' | 'flexGrow' | 'flexShrink' | 'alignSelf' | 'overflow' | 'borderWidth' | 'borderBottomWidth'
  > & {
    /** Width, style and colour: "1px solid border.danger". */
    borderBottom?: `${number}px ${'solid' | 'dashed' | 'dotted'} ${ColorName}`;
    ref?: Ref<ComponentRef<typeof View>>;
  };

/**
 * `gap` must match whole, while `padding` and `margin` match as prefixes and so take in their
 * sides, such as `paddingTop`.
 */
const SPACING_PROP = /^(gap$|padding|margin)/;
const COLOR_PROP = /^(background|border|borderBottom)Color$/;
const RADIUS_PROP = /^border\w*Radius$/;
const LENGTH_PROP = /^(width|height|minWidth)$/;
const PLAIN_PROP = /^(flex|flexGrow|flexShrink|alignSelf|overflow|borderWidth|borderBottomWidth|pointerEvents)$/;

function toSpacing(name: SpacingName, theme: Theme) {
  // The sign is taken off for the lookup and put back after it: if `spacing.lg` held "16px", "lg"
  // would give 16 and "-lg" would give -16.
  const points = parseInt(theme.spacing[name.replace('-', '') as PositiveSpacing], 10);
  return name.startsWith('-') ? -points : points;
}

/**
 * "full" gives "100%" and "50%" stays as it is; "12px" and "12" both become the number 12.
 */
function toLength(length: string) {
  if (length === 'full') return '100%';
  return length.endsWith('%') ? length : parseFloat(length);
}

/** How a property becomes a style, or nothing when it is one of the view's own. */
function getResolver(name: string): ((value: never, theme: Theme) => unknown) | undefined {
  if (SPACING_PROP.test(name)) return toSpacing;
  if (COLOR_PROP.test(name)) return resolveColor;
  if (RADIUS_PROP.test(name)) return (radius: keyof typeof Radius) => Radius[radius];
  if (LENGTH_PROP.test(name)) return (length: Length) => toLength(String(length));
  if (PLAIN_PROP.test(name)) return (value) => value;
  return undefined;
}

/** The older kit's layout box: a row unless `column` is given, styled by the names of the theme's tokens. */
export function FlexContainer({ style, borderBottom, ...props }: FlexContainerProps) {
  const theme = useTheme();
  const box: Record<string, unknown> = { flexDirection: 'row' };
  const viewProps: Record<string, unknown> = {};

  // This walks the table and not the props, so the table's order decides: `center` with
  // `alignStart` gives `alignItems` "flex-start" and keeps `justifyContent` "center".
  for (const [flag, flagStyle] of Object.entries(FLAGS)) {
    if (Reflect.get(props, flag)) Object.assign(box, flagStyle);
  }
  for (const [name, value] of Object.entries(props)) {
    // Flags, even false ones, are skipped so that they don't reach the view. An undefined value is
    // skipped too, since `toSpacing` would throw on it.
    if (name in FLAGS || value === undefined) continue;
    const resolve = getResolver(name);
    if (resolve) box[name] = resolve(value as never, theme);
    else viewProps[name] = value;
  }
  if (borderBottom) {
    // "1px solid border.danger" splits into its three parts, so exactly one space must stand
    // between them. The result overrides `borderBottomWidth` and `borderBottomColor` given as
    // props.
    const [width, borderStyle, color] = borderBottom.split(' ') as [string, string, ColorName];
    Object.assign(box, {
      borderStyle,
      borderBottomWidth: parseFloat(width),
      borderBottomColor: resolveColor(color, theme),
    });
  }

  return <View {...viewProps} style={[box, style]} />;
}
