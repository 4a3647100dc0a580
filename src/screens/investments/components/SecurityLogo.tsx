/*
 * Draws a security's logo in a circle, with a building icon in its place when there is none.
 */
import { View } from 'react-native';
import type { Maybe } from '@common/lib/guards';
import { Icon } from '@/components/kit/media/Icon';
import { Image } from '@/components/kit/media/Image';
import { Touchable } from '@/components/kit/buttons/Touchable';
import { useTheme } from '@/theme/useTheme';

interface Props {
  /** PNG data in base64. */
  logo: Maybe<string>;
  size?: number;
  onPress?: () => void;
}

export function SecurityLogo({ logo, size = 40, onPress }: Props) {
  const { gray5 } = useTheme().color;
  // The image is a square of the full size, which the rounded, clipping View cuts to a circle. The
  // icon takes half the size, 20 in the default circle of 40.
  const circle = (
    <View
      className="items-center justify-center overflow-hidden rounded-full border"
      style={{ width: size, height: size, backgroundColor: gray5, borderColor: gray5 }}
    >
      {logo ? (
        <Image source={{ uri: `data:image/png;base64,${logo}` }} style={{ width: size, height: size }} />
      ) : (
        <Icon name="building" size={size / 2} color="content.secondary" />
      )}
    </View>
  );

  // Returned bare, so that in a pressable row it doesn't take the presses meant for the row.
  if (!onPress) return circle;
  return (
    <Touchable useMinimumArea aria-label="Security logo" onPress={onPress}>
      {circle}
    </Touchable>
  );
}
