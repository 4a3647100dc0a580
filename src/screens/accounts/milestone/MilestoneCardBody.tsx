/*
 * Lays out the milestone screen: texts and illustration in a scrolling part, controls in a footer
 * below. It holds no state; colour and dollar switch come in as props and changes go out through
 * callbacks. The parts appear in turn, timed by the constants that also drive the illustration, so
 * a change to those moves the whole sequence.
 */
import { View } from 'react-native';
import { useSafeAreaInsets } from 'react-native-safe-area-context';
import { Screen } from '@/components/kit/layout/Screen';
import { ScreenFooter } from '@/components/kit/layout/ScreenFooter';
import { ScrollView } from '@/components/kit/layout/ScrollView';
import { Switch } from '@/components/kit/inputs/Switch';
import { QelButton } from '@/components/qel/QelButton';
import { QelText } from '@/components/qel/QelText';
import { isIpad } from '@/platform/device';
import { BlockAnimation, type BlockTransform } from '@/components/kit/motion/BlockAnimation';
import { spacePx } from '@/theme/tokens';
import { useCSSColorVariable } from '@/theme/useCSSColorVariable';
import { MilestoneColorPicker } from './MilestoneColorPicker';
import type { MilestoneContent } from './milestoneContent';
import { MilestoneIllustration } from './MilestoneIllustration';
import {
  getMilestoneColor,
  MILESTONE_REVEAL_DELAY_MS,
  MILESTONE_REVEAL_DURATION_MS,
  type MilestoneColorId,
} from './milestoneLook';
import { MilestoneTexts } from './MilestoneTexts';

/**
 * Halfway through the line's reveal, the moment at which the illustration starts to fade in the
 * area under its line. With a delay of 200 and a duration of 1000, say, the texts start at 700 and
 * the controls at 1200.
 */
const TEXTS_DELAY_MS = MILESTONE_REVEAL_DELAY_MS + MILESTONE_REVEAL_DURATION_MS / 2;
/**
 * The controls wait until the line is fully drawn.
 */
const CONTROLS_DELAY_MS = MILESTONE_REVEAL_DELAY_MS + MILESTONE_REVEAL_DURATION_MS;
/**
 * Starts 12 below the final place and ends on it.
 */
const RISE: BlockTransform[] = [{ translateY: [12, 0] }];

interface Props {
  content: MilestoneContent;
  onShare: () => void;
  isSharing?: boolean;
  onDismiss: () => void;
  showDollarToggle: boolean;
  dollarAmountsHidden: boolean;
  onToggleDollarAmounts: (isHidden: boolean) => void;
  selectedColor: MilestoneColorId;
  onSelectColor: (id: MilestoneColorId) => void;
}

/**
 * The container's `grow` lets the illustration take the height that the texts leave. On a short
 * screen its minimum height holds, and the content scrolls instead.
 */
export function MilestoneCardBody({ content, selectedColor, ...props }: Props) {
  // The drawing needs a colour value and not a variable's name, so the ring variable is resolved
  // here. A new pick recolours the line without replaying its reveal.
  const accentColor = useCSSColorVariable(getMilestoneColor(selectedColor).ringVar);
  // The inset keeps the texts clear of the status bar; the spacing on top of it depends on whether
  // this is an iPad.
  const paddingTop = useSafeAreaInsets().top + (isIpad ? spacePx.default : spacePx['4xl']);

  return (
    <Screen backgroundColor="background.secondary">
      <ScrollView alwaysBounceVertical={false} contentContainerClassName="grow gap-default">
        <BlockAnimation delayMs={TEXTS_DELAY_MS} durationMs={600} animation={RISE}>
          <View className="w-full max-w-form self-center px-2xl" style={{ paddingTop }}>
            <MilestoneTexts content={content} selectedColor={selectedColor} />
          </View>
        </BlockAnimation>
        <MilestoneIllustration animate color={accentColor} />
      </ScrollView>
      <BlockAnimation delayMs={CONTROLS_DELAY_MS}>
        <ScreenFooter innerClassName="w-full max-w-form gap-lg self-center">
          <MilestoneColorPicker selected={selectedColor} onSelect={props.onSelectColor} />
          {props.showDollarToggle && (
            <View className="flex-row items-center justify-between gap-default">
              <QelText className="shrink">Hide dollar amounts</QelText>
              <Switch
                aria-label="Hide dollar amounts"
                value={props.dollarAmountsHidden}
                onValueChange={props.onToggleDollarAmounts}
              />
            </View>
          )}
          <View className="flex-row gap-sm">
            <QelButton variant="default" size="lg" className="flex-1" onPress={props.onDismiss}>
              Done
            </QelButton>
            <QelButton
              variant="primary"
              size="lg"
              className="flex-1"
              isLoading={props.isSharing}
              onPress={props.onShare}
            >
              Share
            </QelButton>
          </View>
        </ScreenFooter>
      </BlockAnimation>
    </Screen>
  );
}
