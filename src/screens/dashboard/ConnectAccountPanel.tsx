/*
 * Draws a centred panel with three account icons, a heading, a note and one button, whose press
 * starts the linking of an account through useLinkAccount. It takes no props and keeps no state of
 * its own, so whoever draws it decides when it shows: DashboardScreen puts it above the cards
 * while the empty state is on.
 */
import { View } from 'react-native';
import { Icon } from '@/components/kit/media/Icon';
import { QelButton } from '@/components/qel/QelButton';
import { QelText } from '@/components/qel/QelText';
import { useLinkAccount } from '@/screens/accounts/shared/useLinkAccount';
import { DASHBOARD_AI_INSIGHTS, DASHBOARD_SAMPLES_NOTE } from '@common/copy/dashboard';

/**
 * The names serve as React keys as well as icon names, so each may stand here only once. With `as
 * const` they stay literal types instead of plain strings.
 */
const ACCOUNT_ICONS = ['landmark', 'credit-card', 'trending-up'] as const;

/** What a household without accounts meets first. */
export function ConnectAccountPanel() {
  const linkAccount = useLinkAccount();
  return (
    <View className="mb-sm items-center gap-default rounded-lg bg-background-brand-subtle px-default py-xl">
      <View className="flex-row gap-xs">
        {ACCOUNT_ICONS.map((name) => (
          <View key={name} className="size-11 items-center justify-center rounded-full bg-background-primary shadow-sm">
            <Icon name={name} size={20} color="content.brand" />
          </View>
        ))}
      </View>
      <View className="max-w-prompt gap-xs">
        <QelText role="heading" aria-level={2} size="lg" weight="medium" className="text-center">
          {DASHBOARD_AI_INSIGHTS.OVERLAY_TITLE}
        </QelText>
        <QelText size="sm" color="secondary" className="text-center">
          {DASHBOARD_SAMPLES_NOTE}
        </QelText>
      </View>
      <QelButton
        variant="primary"
        size="lg"
        className="h-auto min-h-12 max-w-full px-default py-2xs"
        onPress={() => linkAccount()}
      >
        <QelButton.Label numberOfLines={2} className="text-center leading-5">
          {DASHBOARD_AI_INSIGHTS.OVERLAY_BUTTON}
        </QelButton.Label>
      </QelButton>
    </View>
  );
}
