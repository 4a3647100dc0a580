/*
 * Shows a modal that explains the credit score card, with a small preview above the text. The
 * preview renders the same card and chart components that take real snapshots, but feeds them
 * sample scores, so a change to either component shows here too.
 */
import { StyleSheet, View } from 'react-native';
import { ScrollView } from '@/components/kit/layout/ScrollView';
import { SlideOverModal } from '@/components/kit/overlays/SlideOverModal';
import { QelText } from '@/components/qel/QelText';
import { QelButton } from '@/components/qel/QelButton';
import { useBottomInset } from '@/navigation/useBottomInset';
import { useNavigation } from '@/navigation/useNavigation';
import { spacePx } from '@/theme/tokens';
import { CREDIT_SCORE } from '@common/copy/creditScore';
import { CreditScoreDashboardChart } from './CreditScoreDashboardChart';
import { CreditScoresDashboardCardProgress } from './CreditScoresDashboardCardProgress';
import { FAKE_CREDIT_SCORE_USER, getFakeCreditScoreSnapshots } from './sampleScores';

/**
 * Made once when the module loads. The array stays the same between renders, so the chart's
 * memoized points are kept.
 */
const SAMPLE = getFakeCreditScoreSnapshots();
const PREVIEW_CARD = 'rounded-md bg-background-primary shadow-md';

/**
 * Hidden from screen readers, as its figures are samples. The card gets just the newest of the six
 * snapshots, so it has nothing to compare with and shows a score without a change. The chart gets
 * all six, since it draws nothing for fewer than three.
 */
function Preview() {
  return (
    <View
      aria-hidden
      className="overflow-hidden rounded-md border border-border-primary bg-background-secondary p-default"
    >
      <View className={`z-1 p-default ${PREVIEW_CARD}`} style={[styles.scaled, styles.row]}>
        <CreditScoresDashboardCardProgress creditScoreSnapshots={SAMPLE.slice(0, 1)} user={FAKE_CREDIT_SCORE_USER} />
      </View>
      <View className={PREVIEW_CARD} style={[styles.scaled, styles.chart]}>
        <CreditScoreDashboardChart compact creditScoreSnapshots={SAMPLE} />
      </View>
    </View>
  );
}

/** Explains what the card on the dashboard shows. */
export function CreditScoreDashboardEnableModal() {
  const { dismissModal } = useNavigation();
  const paddingBottom = useBottomInset() + spacePx.xl;
  const { TITLE, DESCRIPTION, SETUP } = CREDIT_SCORE.ENABLE_MODAL;
  return (
    <SlideOverModal
      title="Credit score"
      headerRight={
        <QelButton variant="text" onPress={() => dismissModal()}>
          Done
        </QelButton>
      }
    >
      <ScrollView alwaysBounceVertical={false} className="shrink grow-0">
        <View className="w-full max-w-prompt gap-default self-center p-xl" style={{ paddingBottom }}>
          <Preview />
          <QelText size="lg" weight="medium">
            {TITLE}
          </QelText>
          <QelText>{DESCRIPTION}</QelText>
          <QelText>{SETUP}</QelText>
          <QelText size="sm" color="secondary">
            {CREDIT_SCORE.TOOLTIP} {CREDIT_SCORE.STAND_IN}
          </QelText>
        </View>
      </ScrollView>
    </SlideOverModal>
  );
}

/**
 * A scale changes what is drawn, not the room taken in the layout. At 117% width and a scale of
 * 0.8, each piece is drawn about 94% as wide as its container. The row keeps to the left edge and
 * the chart to the right, which sets them off sideways; the negative margin pulls the chart up
 * behind the row, which z-1 keeps in front.
 */
const styles = StyleSheet.create({
  scaled: { width: '117%', transform: [{ scale: 0.8 }] },
  row: { transformOrigin: 'top left' },
  chart: { transformOrigin: 'bottom right', alignSelf: 'flex-end', marginTop: -46 },
});
