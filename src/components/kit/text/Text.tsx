/*
 * Draws native text in the faces, sizes and colours of the theme. Without a `className` the props
 * go straight to `PlainText`; with one, `TextWithClasses` first resolves the classes to a style
 * and hands that on. `PlainText` then builds the style array, in which later entries win.
 */
import type { ComponentRef, Ref } from 'react';
import { Text as NativeText, type TextProps as NativeTextProps } from 'react-native';
import { useResolveClassNames } from 'uniwind';
import { keepInTranslation } from '@/platform/pageText';
import { resolveColor, type ColorName } from '@/theme/colors';
import { Font, MAX_FONT_SIZE_MULTIPLIER, type FontSize, type FontStyle } from '@/theme/typography';
import { useTheme } from '@/theme/useTheme';

export type TextProps = NativeTextProps & {
  color?: ColorName;
  size?: FontSize;
  fontStyle?: FontStyle;
  lines?: number;
  ref?: Ref<ComponentRef<typeof NativeText>>;
};

/** The older kit's text. */
export function Text({ className, ...props }: TextProps) {
  // Two components rather than one condition, since a hook can't be called conditionally. An empty
  // `className` counts as none.
  return className ? <TextWithClasses className={className} {...props} /> : <PlainText {...props} />;
}

function PlainText({
  color = 'content.primary',
  size = 'base',
  fontStyle = 'book',
  lines,
  style,
  children,
  ...props
}: TextProps) {
  const theme = useTheme();
  // A `numberOfLines` among the props replaces `lines`, as the spread comes after it.
  return (
    <NativeText
      numberOfLines={lines}
      ellipsizeMode="tail"
      maxFontSizeMultiplier={MAX_FONT_SIZE_MULTIPLIER}
      {...props}
      style={[Font[fontStyle], Font[size], { color: resolveColor(color, theme) }, style]}
    >
      {keepInTranslation(children)}
    </NativeText>
  );
}

// Handed on as classes they would lose to the size, face and colour above, so they are turned into a style first.
function TextWithClasses({ className, style, ...props }: TextProps & { className: string }) {
  const classStyle = useResolveClassNames(className);
  // The caller's `style` stands after the classes, so it wins where both set the same property.
  return <PlainText {...props} style={[classStyle, style]} />;
}
