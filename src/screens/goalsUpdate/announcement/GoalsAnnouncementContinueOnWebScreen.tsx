/*
 * Tells the user to carry on with the goals update on the web, for when the announcement can't
 * start it in the app. The beta flag picks the wording, and `FeatureItem` draws it. The arrow goes
 * back one screen, whereas the cross and "Got it" both close the whole modal.
 */
import { Screen } from '@/components/kit/layout/Screen';
import { PageBody, PageFooter } from '@/components/pages/PageBody';
import { QelButton } from '@/components/qel/QelButton';
import { useIsFeatureFlagOn } from '@/lib/flags/useFeatureFlag';
import { NavBar } from '@/navigation/bars/NavBar';
import { useNavigation } from '@/navigation/useNavigation';
import { getGoalsMigrationContinueOnWeb } from '@common/copy/goalsUpdate';
import { FeatureItem } from '../components/FeatureItem';

export function GoalsAnnouncementContinueOnWebScreen() {
  const { pop, dismissModal } = useNavigation();
  const isBeta = useIsFeatureFlagOn('feat-show-beta-messaging-goals-v3-mobile', 'on');
  return (
    <Screen>
      <NavBar
        left={{ icon: 'arrow-left', onPress: () => pop() }}
        right={{ icon: 'x', onPress: () => dismissModal() }}
      />
      <PageBody>
        <FeatureItem {...getGoalsMigrationContinueOnWeb(isBeta)} />
      </PageBody>
      <PageFooter>
        <QelButton variant="primary" size="lg" onPress={() => dismissModal()}>
          Got it
        </QelButton>
      </PageFooter>
    </Screen>
  );
}
