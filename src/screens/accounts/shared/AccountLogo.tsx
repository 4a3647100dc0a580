/*
 * Chooses what stands for an account and draws it at the given size. `getAccountPicture` returns a
 * picture or undefined, `Face` draws that picture or else an icon, and `AccountLogo` adds a touch
 * target only if there is an `onPress`. The choice is exported apart from the drawing, so a
 * wrapper can know beforehand which of the two will appear.
 */
import { memo } from 'react';
import { View, type StyleProp, type ViewStyle } from 'react-native';
import { APPLE_CARD_DATA_PROVIDER } from '@common/constants/accounts';
import { APPLE_CARD_LOGO_URL } from '@common/constants/urls';
import type { Maybe } from '@common/lib/guards';
import { Icon } from '@/components/kit/media/Icon';
import { Touchable } from '@/components/kit/buttons/Touchable';
import { InstitutionLogo, type LogoValue } from '@/screens/institutions/InstitutionLogo';
import type { ColorName } from '@/theme/colors';
import { useTheme } from '@/theme/useTheme';
import { getIcon } from './accountLook';

/** What a logo reads of `NewAccountLogoFields`. */
export interface LogoAccount {
  logoUrl?: Maybe<string>;
  dataProvider?: Maybe<string>;
  institution?: Maybe<{ logo?: Maybe<string>; primaryColor?: Maybe<string> }>;
  type?: Maybe<{ name: string }>;
  subtype?: Maybe<{ name: string }>;
}

export interface AccountLogoProps {
  account: Maybe<LogoAccount>;
  size?: number;
  iconColor?: ColorName;
  style?: StyleProp<ViewStyle>;
  /** For the icon that stands in for a picture. */
  manualStyle?: StyleProp<ViewStyle>;
  onPress?: () => void;
}

/** The uploaded logo, else the institution's. Only an institution's own logo stands on its colour. */
export function getAccountPicture(account: Maybe<LogoAccount>): LogoValue | undefined {
  // An empty string falls through to the next choice just as null does.
  if (account?.logoUrl) return { kind: 'network', uri: account.logoUrl };
  if (account?.institution?.logo) return account.institution.logo;
  if (account?.dataProvider === APPLE_CARD_DATA_PROVIDER) return { kind: 'network', uri: APPLE_CARD_LOGO_URL };
  return undefined;
}

function Face({ account, size = 20, iconColor = 'content.secondary', style, manualStyle }: AccountLogoProps) {
  const theme = useTheme();
  const picture = getAccountPicture(account);
  if (picture) {
    // A plain string can only be the institution's own logo, since the other two sources return
    // objects, so its type is enough to decide on the colour. Without a `primaryColor` the logo
    // stands on gray5.
    const color = typeof picture === 'string' ? (account?.institution?.primaryColor ?? theme.color.gray5) : null;
    return <InstitutionLogo logo={picture} color={color} size={size} style={style} />;
  }

  // The subtype is tried before the type, and the dollar sign steps in when neither has an icon.
  // The icon is drawn 4 points smaller than its box: 16 in the default 20.
  const icon = getIcon(account?.subtype?.name) ?? getIcon(account?.type?.name) ?? 'dollar-sign';
  return (
    <View
      className="items-center justify-center opacity-80"
      style={[{ width: size, height: size }, style, manualStyle]}
    >
      <Icon name={icon} size={size - 4} color={iconColor} />
    </View>
  );
}

/** An account's round logo, or the icon of its kind. */
export const AccountLogo = memo(function AccountLogo({ onPress, ...props }: AccountLogoProps) {
  if (!onPress) return <Face {...props} />;
  return (
    <Touchable aria-label="Account logo" onPress={onPress}>
      <Face {...props} />
    </Touchable>
  );
});
