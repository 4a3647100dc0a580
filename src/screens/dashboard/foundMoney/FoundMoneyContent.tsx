/*
 * Draws the body of the found money card, one of four views picked by the state of the advice. A
 * state that has a text of its own gets an icon with that text, onboarding gets a picture with two
 * buttons, and the rest get figures, with a welcome above them if the first results have just
 * come. Nothing here keeps state or fetches: figures and handlers come in as props, and presses go
 * back out through them. Amounts stay plain numbers until a cell shows them.
 */
import { View } from 'react-native';
import { Image } from '@/components/kit/media/Image';
import { QelButton } from '@/components/qel/QelButton';
import { QelText, type QelTextColor } from '@/components/qel/QelText';
import { StateIconCircle } from '@/screens/advice/components/StateIconCircle';
import { FoundMoneyPicture } from '@/screens/advice/components/FoundMoneyPicture';
import { formatSavings } from '@/screens/advice/formatSavings';
import { getStateCardContent, InsightsState, type StateCardContent } from '@/screens/advice/insightsState';
import { useTheme } from '@/theme/useTheme';
import { orServerPage, STATIC_ASSETS_BASE_URL } from '@common/constants/urls';
import { FOUND_MONEY_WIDGET as COPY } from '@common/copy/foundMoneyWidget';

/** Only a site of our own has the pictures; without one, the drawing stays. */
const getPictureUrl = (isDark: boolean) =>
  orServerPage(`${STATIC_ASSETS_BASE_URL}/found-money/mobile_dashboard_widget${isDark ? '_dark' : ''}.png`, '');

interface OnboardingProps {
  /**
   * Both disables the button and shows it as busy, so a second press can't start the search again
   * while the first is under way.
   */
  isOptingIn: boolean;
  onFind: () => void;
  onLearnMore: () => void;
}

/**
 * The drawing is rendered in either case, and the picture only if there is an address for it. The
 * box has a fixed height and cuts off what overflows, so a picture that arrives late doesn't move
 * the text and buttons below.
 */
function OnboardingContent({ isOptingIn, onFind, onLearnMore }: OnboardingProps) {
  // Light and dark have a picture each, so a change of theme renders this again with another
  // address. The double negation below makes a boolean of the address, because React Native
  // doesn't take a bare string as a child of a View.
  const url = getPictureUrl(useTheme().uiTheme === 'dark');
  return (
    <View>
      <View className="h-35 overflow-hidden">
        <FoundMoneyPicture />
        {!!url && <Image source={{ uri: url }} style={{ width: '100%', height: '100%' }} resizeMode="contain" />}
      </View>
      <View className="gap-default p-default">
        <QelText color="secondary" className="text-center">
          {COPY.ONBOARDING_TITLE}
        </QelText>
        <View className="flex-row gap-sm">
          <QelButton className="flex-1" onPress={onLearnMore}>
            {COPY.LEARN_MORE_BUTTON}
          </QelButton>
          <QelButton variant="primary" className="flex-1" isLoading={isOptingIn} disabled={isOptingIn} onPress={onFind}>
            {COPY.CTA_BUTTON}
          </QelButton>
        </View>
      </View>
    </View>
  );
}

/**
 * The icon, its variant and both texts come from one content object, so a new state of this kind
 * needs no change here.
 */
function InsightsStateCard({ content }: { content: StateCardContent }) {
  return (
    <View className="grow items-center justify-center gap-2xs px-xl py-xl">
      <StateIconCircle icon={content.icon} variant={content.iconVariant} />
      <QelText weight="medium" className="mt-xs text-center">
        {content.title}
      </QelText>
      <QelText size="sm" color="secondary" className="max-w-prompt text-center">
        {content.description}
      </QelText>
    </View>
  );
}

/**
 * The value has to come in formatted, as amounts and counts are written differently. Cells share
 * their row equally through flex-1, whether there are two or three, and digits of equal width keep
 * a figure steady when it changes.
 */
function StatCell({ value, label, color = 'primary' }: { value: string; label: string; color?: QelTextColor }) {
  return (
    <View className="flex-1 items-center">
      <QelText size="xl" weight="medium" color={color} className="tabular-nums">
        {value}
      </QelText>
      <QelText size="xs" color="secondary" className="text-center">
        {label}
      </QelText>
    </View>
  );
}

/**
 * Raw numbers: the two amounts go through formatSavings where they are shown, the count only
 * through String.
 */
interface Figures {
  activeCount: number;
  remainingPotential: number;
  totalCapturedSavings: number;
}

/**
 * Leaves out what has been captured so far and shows just the potential and the count, with a
 * button that leads on to them.
 */
function FirstResultsContent({ activeCount, remainingPotential, onPress }: Figures & { onPress: () => void }) {
  return (
    <View className="gap-default p-default">
      <View className="gap-3xs">
        <QelText weight="medium" className="text-center">
          {COPY.FIRST_RESULTS_TITLE}
        </QelText>
        <QelText size="sm" color="secondary" className="text-center">
          {COPY.FIRST_RESULTS_DESCRIPTION}
        </QelText>
      </View>
      <View className="flex-row gap-xs">
        <StatCell color="info" value={formatSavings(remainingPotential)} label={COPY.FIRST_RESULTS_POTENTIAL_LABEL} />
        <StatCell value={String(activeCount)} label={COPY.OPPORTUNITIES_LABEL} />
      </View>
      <QelButton variant="primary" size="md" className="self-stretch" onPress={onPress}>
        {COPY.FIRST_RESULTS_CTA}
      </QelButton>
    </View>
  );
}

/**
 * Three cells in the order of captured, still open and still possible. It has no button of its
 * own.
 */
const OptedInContent = ({ activeCount, remainingPotential, totalCapturedSavings }: Figures) => (
  <View className="flex-row gap-xs px-xs py-lg">
    <StatCell color="success" value={formatSavings(totalCapturedSavings)} label={COPY.RECOUPED_LABEL} />
    <StatCell value={String(activeCount)} label={COPY.OPPORTUNITIES_LEFT_LABEL} />
    <StatCell color="info" value={formatSavings(remainingPotential)} label={COPY.POTENTIAL_LEFT_LABEL} />
  </View>
);

/**
 * Holds what each of the views needs, so that the component can hand the remaining props on whole.
 * A prop added to one of the views has to be added here through its interface.
 */
interface Props extends Figures, OnboardingProps {
  state: InsightsState;
  isGeneratingOverdue: boolean;
  hasFirstResults: boolean;
  onCheckThemOut: () => void;
}

/** What the card says in each state. A failure is its frame's to tell. */
export function FoundMoneyContent({ state, hasFirstResults, onCheckThemOut, ...props }: Props) {
  // The order of these checks matters: a state with content of its own returns here, before the
  // onboarding and the figures are considered. An overdue search can change that content while the
  // state stays the same.
  const content = getStateCardContent(state, props.isGeneratingOverdue);
  if (content) return <InsightsStateCard content={content} />;
  if (state === InsightsState.Onboarding) return <OnboardingContent {...props} />;
  // Both are needed. The flag is already set while the search runs, and the welcome would have
  // nothing to show before there are opportunities.
  if (state === InsightsState.HasOpportunities && hasFirstResults) {
    return <FirstResultsContent {...props} onPress={onCheckThemOut} />;
  }
  // What is left: opportunities without the welcome, and any other state for which there was no
  // content above.
  return <OptedInContent {...props} />;
}
