import type { LiteralColor } from '@/theme/colors';
import type { Theme } from '@/theme/Theme';

/** Text and fill of a badge, by colour name and then by variant. */
export function BADGE_COLOR_MAP({ variables, uiTheme }: Theme) {
  const { content, background } = variables.color;
  // Solid fills are the content colours, which are light in the dark theme: white would not be readable on them.
  const onSolid = uiTheme === 'dark' ? background.page : content.white;
  const tinted = (color: LiteralColor, backgroundColor: LiteralColor) => ({
    subtle: { color, backgroundColor },
    solid: { color: onSolid, backgroundColor: color },
  });
  const tertiary = (color: LiteralColor) => ({
    subtle: { color, backgroundColor: background.tertiary },
    solid: { color: content.primary, backgroundColor: background.tertiary },
  });

  return {
    green: tinted(content.success, background.success),
    yellow: tinted(content.warning, background.warning),
    orange: tinted(content.brand, background.brandSubtle),
    grayLight: tinted(content.secondary, background.secondary),
    grayFocus: tinted(content.secondary, background.secondaryHover),
    grayTertiary: tertiary(content.secondary),
    grayTertiaryStrong: tertiary(content.primary),
    blue: tinted(content.info, background.info),
    red: tinted(content.danger, background.danger),
    purple: tinted(content.purple, background.purple),
  };
}

export type BadgeColor = keyof ReturnType<typeof BADGE_COLOR_MAP>;
export type BadgeVariant = 'subtle' | 'solid';
