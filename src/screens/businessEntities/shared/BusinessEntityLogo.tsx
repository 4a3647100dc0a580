/*
 * Draws the square that stands for a business or the household. The logo wins if there is one;
 * otherwise an icon sits on a fill looked up by the stored colour and the theme.
 */
import { View } from 'react-native';
import { Icon, type IconName } from '@/components/kit/media/Icon';
import { Image } from '@/components/kit/media/Image';
import { useTheme } from '@/theme/useTheme';
import { BUSINESS_ENTITY_COLOR_ICON_COLORS, HOUSEHOLD_COLORS } from './colors';
import { BUSINESS_ENTITY_LOGO_SIZES } from './constants';

/**
 * Icons up to and including this size are solid: 12 gives a filled folder, 14 an outlined one.
 */
const MAX_SOLID_ICON_SIZE = 12;

export type BusinessEntityLogoProps = {
  logoUrl?: string | null;
  color?: string | null;
  /** Drawn in place of the folder; a home stands for the household. */
  emptyStateIconName?: IconName;
  size?: number;
  iconSize?: number;
  borderRadius?: number;
};

/** A business as a small square: its logo, or a folder on its colour. */
export function BusinessEntityLogo({
  logoUrl,
  color,
  emptyStateIconName,
  size = BUSINESS_ENTITY_LOGO_SIZES.default.logo,
  iconSize = BUSINESS_ENTITY_LOGO_SIZES.default.icon,
  borderRadius = 8,
}: BusinessEntityLogoProps) {
  const { uiTheme, variables } = useTheme();
  const isSmall = iconSize <= MAX_SOLID_ICON_SIZE;
  const isHousehold = emptyStateIconName === 'home' || emptyStateIconName === 'home-filled';
  // The household ignores the colour passed in. A colour outside the palette, or none, finds no
  // entry here, and the fallbacks below take over.
  const colors = isHousehold ? HOUSEHOLD_COLORS : BUSINESS_ENTITY_COLOR_ICON_COLORS[color?.toLowerCase() ?? ''];
  // An unknown colour is painted as it is, in both themes. With a logo or without a colour this is
  // empty, and the square gets the neutral background.
  const fill = logoUrl ? undefined : (colors?.background[uiTheme] ?? color);

  return (
    <View
      className="items-center justify-center overflow-hidden border border-border-primary"
      style={{
        width: size,
        height: size,
        borderRadius,
        backgroundColor: fill || variables.color.background.tertiaryHover,
      }}
    >
      {logoUrl ? (
        <Image source={{ uri: logoUrl }} width={size} height={size} resizeMode="cover" />
      ) : (
        <Icon
          name={emptyStateIconName ?? (isSmall ? 'folder-filled' : 'folder')}
          size={iconSize}
          color={colors?.[isSmall ? 'filled' : 'outline'][uiTheme] ?? 'content.primary'}
        />
      )}
    </View>
  );
}
