import { useState } from 'react';
import { View, type StyleProp, type ViewStyle } from 'react-native';
import { Touchable } from '@/components/kit/buttons/Touchable';
import { AvatarBorder } from '@/components/kit/media/AvatarBorder';
import { Icon } from '@/components/kit/media/Icon';
import { Image } from '@/components/kit/media/Image';

type Props = { url?: string | null; size?: number; style?: StyleProp<ViewStyle>; onPress?: () => void };

/** The merchant's logo, or a building where there is none or it doesn't load. */
export function MerchantLogo({ url, size = 40, style, onPress }: Props) {
  // The address rather than a flag: lists reuse a row for another merchant.
  const [brokenUrl, setBrokenUrl] = useState<string>();

  const logo = (
    <AvatarBorder style={[{ width: size, height: size, flexShrink: 0 }, style]}>
      {url && url !== brokenUrl ? (
        <Image width={size} height={size} source={{ uri: url }} onError={() => setBrokenUrl(url)} />
      ) : (
        <View className="flex-1 items-center justify-center bg-background-secondary">
          <Icon name="building" size={size / 2} color="content.secondary" />
        </View>
      )}
    </AvatarBorder>
  );

  if (!onPress) return logo;
  return (
    <Touchable useMinimumArea aria-label="Merchant logo" className="focus-ring-outside rounded-round" onPress={onPress}>
      {logo}
    </Touchable>
  );
}
