/*
 * Presents the new goals and offers the way into the update that fits the household. Feature flags
 * decide both the sections shown and where the footer button leads: to the web notice, to the beta
 * terms, or straight into the migration. A household that already has the new goals gets a short
 * notice with a link to them instead. `AfterUpdate` also renders this screen for anyone who opens
 * a migration step at the wrong time.
 */
import { Empty } from '@/components/kit/feedback/Empty';
import { Screen } from '@/components/kit/layout/Screen';
import { OnboardingHeader } from '@/components/pages/OnboardingHeader';
import { PageBody, PageFooter } from '@/components/pages/PageBody';
import { QelBadge } from '@/components/qel/QelBadge';
import { QelButton } from '@/components/qel/QelButton';
import { QelText } from '@/components/qel/QelText';
import { QelView } from '@/components/qel/QelView';
import { useIsFeatureFlagOn } from '@/lib/flags/useFeatureFlag';
import { useNavigation } from '@/navigation/useNavigation';
import { useSavingsGoalsFeatureStatus } from '@/screens/savingsGoals/shared/useSavingsGoalsFeatureStatus';
import {
  DEBT_PAYDOWN_FEATURES,
  GOALS_BETA_SECTION,
  NOT_CARRIED_OVER,
  REQUIRED_MIGRATION,
  SAVINGS_GOALS_FEATURES,
  type GoalsUpdateFeature,
  type GoalsUpdateText,
} from '@common/copy/goalsUpdate';
import { FeatureItem } from '../components/FeatureItem';
import { Illustration } from '@/screens/earlierGoals/components/Illustration';
import { GoalsAnnouncementContinueOnWebScreenRoute, GoalsStartMigrationScreenRoute } from '../routes';
import { useGoalsMigrationFlow } from '../useGoalsMigrationFlow';

interface SectionProps {
  badge: string;
  title?: string;
  /**
   * Entries with a picture and plain text entries can be mixed, since `FeatureItem` accepts both.
   */
  features: (GoalsUpdateFeature | GoalsUpdateText)[];
}

/**
 * A badge, an optional heading and a list of features. Headers serve as React keys, so they must
 * differ within one section.
 */
const Section = ({ badge, title, features }: SectionProps) => (
  <QelView className="gap-default border-t border-divider-primary pt-xl">
    <QelView className="items-start gap-xs">
      <QelBadge>{badge}</QelBadge>
      {!!title && (
        <QelText role="heading" size="lg" weight="medium">
          {title}
        </QelText>
      )}
    </QelView>
    {features.map((feature) => (
      <FeatureItem key={feature.header} {...feature} />
    ))}
  </QelView>
);

/** What savings goals bring to a household that still has its earlier ones. */
export function GoalsAnnouncementScreen() {
  const { push, navigateToRouteName } = useNavigation();
  const { requiresMigration, isOn: isUpdated } = useSavingsGoalsFeatureStatus();
  const canUpdateHere = useIsFeatureFlagOn('show-goals-v2-to-v3-migration-flow-mobile', 'off');
  const isBeta = useIsFeatureFlagOn('feat-show-beta-messaging-goals-v3-mobile', 'on');
  const { startMigrationFlow, isMigrating } = useGoalsMigrationFlow();
  const { gateCard, whatsNew } = REQUIRED_MIGRATION;

  // The order of the checks matters. Without the in-app flow the user goes to the web notice, even
  // in the beta. In the beta the button opens the terms, and that screen starts the migration once
  // they are accepted. Only the last case starts it from here.
  function renderButton() {
    if (!canUpdateHere) return { label: 'Continue', onPress: () => push(GoalsAnnouncementContinueOnWebScreenRoute) };
    if (isBeta) return { label: 'Update to the beta', onPress: () => push(GoalsStartMigrationScreenRoute) };
    return { label: 'Begin Update', onPress: () => void startMigrationFlow() };
  }
  const { label, onPress } = renderButton();

  // This comes after the hooks and replaces the entire announcement, so an updated household has
  // no button that could start the migration again.
  if (isUpdated) {
    return (
      <Screen>
        <Empty
          icon="check-circle"
          title="You already have the new goals"
          subtitle="There is nothing left to update."
          buttonTitle="See your goals"
          onPressButton={() => navigateToRouteName('GoalsScreen')}
        />
      </Screen>
    );
  }

  // When the migration is required, the title comes from `whatsNew` and the hero picture is
  // dropped. Otherwise the title joins the two halves of the gate card's title with a space.
  return (
    <Screen>
      <PageBody>
        <OnboardingHeader
          centered
          title={requiresMigration ? whatsNew.title : `${gateCard.title} ${gateCard.titleAccent}`}
          subtitle={whatsNew.subtitle}
        />
        {!requiresMigration && <Illustration name="hero" />}
        {isBeta && <Section badge="Beta" features={[GOALS_BETA_SECTION]} />}
        <Section badge="What's new" title="Savings goals" features={SAVINGS_GOALS_FEATURES} />
        <Section badge="What's new" title="Debt pay down" features={DEBT_PAYDOWN_FEATURES} />
        <Section badge="Good to know" features={[NOT_CARRIED_OVER]} />
      </PageBody>
      <PageFooter>
        <QelButton variant="primary" size="lg" isLoading={isMigrating} onPress={onPress}>
          {label}
        </QelButton>
      </PageFooter>
    </Screen>
  );
}
