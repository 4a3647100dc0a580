/*
 * Draws an institution's logo at the given size, or a round coin of the same size if there is
 * none, so the layout around it doesn't shift.
 */
import { View } from 'react-native';
import { Icon } from '@/components/kit/media/Icon';
import { InstitutionLogo, type LogoValue } from '@/screens/institutions/InstitutionLogo';
import type { Maybe } from '@common/lib/guards';

/** An institution's logo, or a coin for one that has none. */
export function InstitutionMark({ logo, size }: { logo: Maybe<LogoValue>; size: number }) {
  if (logo) return <InstitutionLogo logo={logo} size={size} />;
  // The icon takes half the diameter: at size 40 it is 20 wide inside a circle of 40.
  return (
    <View
      className="items-center justify-center rounded-full bg-background-secondary"
      style={{ width: size, height: size }}
    >
      <Icon name="dollar-sign" size={size / 2} color="content.secondary" />
    </View>
  );
}
