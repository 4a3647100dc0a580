/*
 * Shows a text, or a rounded bar drawn as SVG while its value is still missing. The caller passes
 * the same props in both states and switches with one flag.
 */
import { SvgWidget, TextWidget } from '@/platform/homeScreenWidgets';
import type { TextProps } from '@/platform/homeScreenWidgetTypes';
import { AndroidWidgetTheme } from './AndroidWidgetTheme';

const { color } = AndroidWidgetTheme.variables;
/**
 * The variant colours the bar only; the text's colour comes from its own props.
 */
const BAR_COLORS = {
  primary: color.progress.background,
  secondary: color.background.secondary,
  success: color.content.success,
};

type TextWidgetWithPlaceholderProps = TextProps & {
  showPlaceholder: boolean;
  placeholderWidth?: number;
  placeholderHeight?: number;
  variant?: keyof typeof BAR_COLORS;
};

/** A text, or a bar in its place while there is none. */
export function TextWidgetWithPlaceholder({
  showPlaceholder,
  placeholderWidth: width = 100,
  placeholderHeight: height = 24,
  variant = 'primary',
  ...text
}: TextWidgetWithPlaceholderProps) {
  // The text props go to this branch alone, so the bar keeps none of them.
  if (!showPlaceholder) return <TextWidget {...text} />;
  // The bar is inset by 2 on every side: the default 100 by 24 gives a bar of 96 by 20.
  return (
    <SvgWidget
      svg={`<svg xmlns="http://www.w3.org/2000/svg" width="${width}" height="${height}" viewBox="0 0 ${width} ${height}"><rect x="2" y="2" width="${width - 4}" height="${height - 4}" rx="${AndroidWidgetTheme.radius.small}" fill="${BAR_COLORS[variant]}"/></svg>`}
      style={{ width, height }}
    />
  );
}
