/*
 * Draws a centred row: the app's mark on a brand-coloured tile, a red cross between two dashes,
 * and the institution's mark. It holds no state, and takes its tile and mark colours from the
 * theme. The logo is handed on as it comes, even when it is null.
 */
import { View } from 'react-native';
import { Mark } from '@/components/kit/feedback/Mark';
import { Icon } from '@/components/kit/media/Icon';
import type { LogoValue } from '@/screens/institutions/InstitutionLogo';
import { useTheme } from '@/theme/useTheme';
import type { Maybe } from '@common/lib/guards';
import { InstitutionMark } from '../settings/InstitutionMark';

/**
 * Used on both sides of the cross, so the line between the marks looks broken.
 */
const Dash = () => <View className="h-0.5 w-4 rounded-full bg-content-danger opacity-40" />;

/** The app and an institution, parting. */
export function ConnectionBreakGraphic({ institutionLogo }: { institutionLogo: Maybe<LogoValue> }) {
  const { color } = useTheme().variables;
  return (
    <View className="flex-row items-center justify-center gap-xs py-default">
      <View
        className="size-12 items-center justify-center rounded-md"
        style={{ backgroundColor: color.background.brand }}
      >
        <Mark size={26} color={color.content.white} />
      </View>
      <Dash />
      <Icon name="x-circle" size={22} color="content.danger" />
      <Dash />
      <InstitutionMark logo={institutionLogo} size={48} />
    </View>
  );
}
