/*
 * Draws an institution's logo in a bordered square, and turns the forms a logo comes in into one
 * address that an image can load. Without a logo the border and its color remain.
 */
import type { StyleProp, ViewStyle } from 'react-native';
import type { Maybe } from '@common/lib/guards';
import { AvatarBorder } from '@/components/kit/media/AvatarBorder';
import { Image } from '@/components/kit/media/Image';

/** Base64 PNG data, a whole data address, or a picture on the network. */
export type LogoValue = string | { kind: 'network'; uri: string };

/**
 * A bare "abc" becomes "data:image/png;base64,abc". A web address must therefore come as the
 * `network` object, since as a plain string it would get that prefix too.
 */
export function getLogoUri(logo: LogoValue) {
  if (typeof logo !== 'string') return logo.uri;
  return logo.startsWith('data:image') ? logo : `data:image/png;base64,${logo}`;
}

interface Props {
  logo: Maybe<LogoValue>;
  /** Shows through a transparent logo. */
  color?: Maybe<string>;
  size: number;
  style?: StyleProp<ViewStyle>;
}

export function InstitutionLogo({ logo, color, size, style }: Props) {
  return (
    <AvatarBorder style={[{ width: size, height: size, backgroundColor: color ?? undefined }, style]}>
      {!!logo && <Image source={{ uri: getLogoUri(logo) }} width={size} height={size} />}
    </AvatarBorder>
  );
}
