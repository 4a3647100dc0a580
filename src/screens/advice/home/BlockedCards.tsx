/*
 * Draws what the advice screen shows when something has to be set up first: a card with an icon, a
 * text and one button, for missing accounts or for AI being off. Both are the same BlockedCard
 * with different copy, and the effect of the button comes from the caller. A placeholder section
 * goes below the accounts card.
 */
import { View } from 'react-native';
import { Icon, type IconName } from '@/components/kit/media/Icon';
import { QelButton } from '@/components/qel/QelButton';
import { QelText } from '@/components/qel/QelText';
import type { ColorName } from '@/theme/colors';
import { FOUND_MONEY_ADVICE } from '@common/copy/foundMoneyAdvice';
import { PromptCard } from './AdvicePage';

const { EMPTY_STATE, AI_DISABLED } = FOUND_MONEY_ADVICE;

interface Props {
  icon: IconName;
  iconColor: ColorName;
  title: string;
  description: string;
  cta: string;
  onPress: () => void;
}

/**
 * The two exported cards differ in their props alone, so a change of layout here reaches both.
 */
function BlockedCard({ icon, iconColor, title, description, cta, onPress }: Props) {
  return (
    <PromptCard>
      <Icon name={icon} size={24} color={iconColor} />
      <QelText role="heading" aria-level={2} size="lg" weight="medium" className="text-center">
        {title}
      </QelText>
      <QelText color="secondary" className="max-w-prompt text-center">
        {description}
      </QelText>
      <QelButton size="md" variant="primary" className="mt-default" onPress={onPress}>
        {cta}
      </QelButton>
    </PromptCard>
  );
}

export const NoAccountsCard = ({ onAddAccount }: { onAddAccount: () => void }) => (
  <BlockedCard
    icon="lightbulb"
    iconColor="content.brand"
    title={EMPTY_STATE.TITLE}
    description={EMPTY_STATE.DESCRIPTION}
    cta={EMPTY_STATE.CTA_MOBILE}
    onPress={onAddAccount}
  />
);

/**
 * The caller supplies the way to the setting; pressing the button doesn't switch AI on by itself
 * here.
 */
export const AiDisabledCard = ({ onEnableFeature }: { onEnableFeature: () => void }) => (
  <BlockedCard
    icon="alert-triangle"
    iconColor="content.warning"
    title={AI_DISABLED.TITLE}
    description={AI_DISABLED.DESCRIPTION}
    cta={AI_DISABLED.CTA}
    onPress={onEnableFeature}
  />
);

/** Where the opportunities will be. */
export function NoAccountsPlaceholderSection() {
  // A still picture of a section header: the chevron has no press handler, since there is no list
  // to open.
  return (
    <View className="overflow-hidden rounded-lg bg-background-primary shadow-sm">
      <View className="flex-row items-center gap-sm border-b border-divider-primary px-default py-sm">
        <Icon name="chevron-down" size={20} color="content.secondary" />
        <View className="flex-1">
          <QelText weight="medium">{EMPTY_STATE.PLACEHOLDER_SECTION_TITLE}</QelText>
          <QelText size="sm" color="secondary">
            {EMPTY_STATE.PLACEHOLDER_SECTION_SUBTITLE}
          </QelText>
        </View>
      </View>
    </View>
  );
}
