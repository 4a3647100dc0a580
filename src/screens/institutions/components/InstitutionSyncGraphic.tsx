/*
 * Sets the app's mark and an institution's logo side by side, with a pair of opposite arrows
 * between them.
 */
import { View, type StyleProp, type ViewStyle } from 'react-native';
import { MarkCircle } from '@/components/kit/feedback/MarkCircle';
import { Icon } from '@/components/kit/media/Icon';
import type { Maybe } from '@common/lib/guards';
import { InstitutionLogo, type LogoValue } from '../InstitutionLogo';

/**
 * Shared by the mark and the logo. Changing only one of them would make the two sides unequal.
 */
const SIZE = 56;

/** The app and an institution, exchanging data. */
export function InstitutionSyncGraphic({
  institutionLogo,
  style,
}: {
  institutionLogo: Maybe<LogoValue>;
  style?: StyleProp<ViewStyle>;
}) {
  return (
    <View className="flex-row items-center gap-default" style={style}>
      <MarkCircle size={SIZE} />
      <View>
        <Icon name="arrow-left" size={24} color="gray9" />
        <Icon name="arrow-right" size={24} color="gray9" />
      </View>
      <InstitutionLogo logo={institutionLogo} size={SIZE} />
    </View>
  );
}
