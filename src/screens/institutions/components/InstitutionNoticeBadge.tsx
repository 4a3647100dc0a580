/*
 * Turns a notice's severity into either a bare icon or a filled badge with text.
 * `getBadgeForSeverity` supplies the icon and colour name for both forms, and `FILLED` decides
 * between them.
 */
import { View } from 'react-native';
import { BADGE_COLOR_MAP } from '@/components/kit/feedback/badgeColors';
import { Icon } from '@/components/kit/media/Icon';
import { Text } from '@/components/kit/text/Text';
import { useTheme } from '@/theme/useTheme';
import type { Maybe } from '@common/lib/guards';
import { getBadgeForSeverity, NoticeSeverity } from '../notices';

/**
 * Typed to hold null as well, so that `includes` accepts a missing severity, which then gets the
 * bare icon.
 */
const FILLED: readonly Maybe<string>[] = [NoticeSeverity.Minor, NoticeSeverity.Major, NoticeSeverity.Critical];

/** Beside an institution's name: what its notice amounts to. */
export function InstitutionNoticeBadge({ severity }: { severity?: Maybe<string> }) {
  const { icon, color } = getBadgeForSeverity(severity);
  // Calls a hook, so it has to stay above the early return.
  const look = BADGE_COLOR_MAP(useTheme())[color].subtle;
  if (!FILLED.includes(severity)) return <Icon name={icon} size={14} color="content.primary" />;

  // Minor takes the primary text colour; major and critical take the one that goes with their
  // background.
  const ink = severity === NoticeSeverity.Minor ? 'content.primary' : look.color;
  return (
    <View
      className="shrink-0 grow-0 flex-row items-center justify-center gap-2xs self-center rounded-sm px-xs py-3xs"
      style={{ backgroundColor: look.backgroundColor }}
    >
      <Icon name={icon} size={14} color={ink} />
      <Text size="xsmall" fontStyle="medium" color={ink} lines={1}>
        Issues reported
      </Text>
    </View>
  );
}
