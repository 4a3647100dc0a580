/*
 * Draws nothing for no merchants, a full-size logo for one, and an overlapping pair for two or
 * more. In a pair, both logos shrink by fixed ratios.
 */
import { View } from 'react-native';
import { MerchantLogo } from '@/screens/merchants/shared/MerchantLogo';

const LAYOUT = { primaryRatio: 0.75, secondaryRatio: 0.6, offsetRatio: 0.4, ring: 0.5 };

interface Props {
  merchants: readonly { logoUrl: string | null }[];
  size?: number;
}

/** One merchant's logo, or the first two with the second over the first. */
export function MerchantLogosGroup({ merchants: [first, second], size = 36 }: Props) {
  if (!first) return null;
  if (!second) return <MerchantLogo url={first.logoUrl} size={size} />;
  // At size 36 the first logo is 27, the second 22 at an offset of 14, and the box 14 + 22 + 1 =
  // 37. Rounding and the ring can thus make a pair slightly larger than `size`.
  const secondSize = Math.round(size * LAYOUT.secondaryRatio);
  const offset = Math.round(size * LAYOUT.offsetRatio);
  const side = offset + secondSize + 2 * LAYOUT.ring;
  return (
    <View style={{ width: side, height: side }}>
      <MerchantLogo url={first.logoUrl} size={Math.round(size * LAYOUT.primaryRatio)} />
      <View
        className="absolute rounded-full bg-background-primary"
        style={{ top: offset, left: offset, padding: LAYOUT.ring }}
      >
        <MerchantLogo url={second.logoUrl} size={secondSize} />
      </View>
    </View>
  );
}
