/*
 * Draws a milestone as a picture of fixed size: still confetti at the back, then a column of
 * texts, illustration and footer. The content arrives ready-made. The colour id is resolved here
 * for the illustration only, as MilestoneTexts looks up its own shade. Font scaling is off for the
 * texts, which could otherwise outgrow a card that cannot grow with them.
 */
import type { ComponentRef, Ref } from 'react';
import { StyleSheet, View } from 'react-native';
import Svg, { Circle, Rect } from 'react-native-svg';
import { Logo } from '@/components/kit/media/Logo';
import { QelText } from '@/components/qel/QelText';
import { lightPalette } from '@/theme/palettes';
import { useCSSColorVariable } from '@/theme/useCSSColorVariable';
import type { MilestoneContent } from './milestoneContent';
import { MilestoneIllustration } from './MilestoneIllustration';
import { getMilestoneColor, SHARE_CARD_HEIGHT, SHARE_CARD_WIDTH, type MilestoneColorId } from './milestoneLook';
import { MilestoneTexts } from './MilestoneTexts';

const SIZE = { width: SHARE_CARD_WIDTH, height: SHARE_CARD_HEIGHT };

/**
 * Read once at module load from the light palette, so the confetti keeps these colours in either
 * theme.
 */
const { blue, green, red } = lightPalette;
/**
 * Each strip turns about its own centre: the first one, 3.5 by 12 at (54, 30), is rotated by -40
 * degrees around (55.75, 36). `x` is also the React key and must stay unique.
 */
const STRIPS = [
  { x: 54, y: 30, width: 3.5, height: 12, degrees: -40, fill: blue },
  { x: 188, y: 38, width: 6, height: 6, degrees: 16, fill: red },
  { x: 16, y: 322, width: 6, height: 6, degrees: 12, fill: blue },
];
/**
 * Here `cx` is the key, so no two dots may share it.
 */
const DOTS = [
  { cx: 95, cy: 47, fill: blue },
  { cx: 26, cy: 60, fill: green },
  { cx: 130, cy: 358, fill: blue },
  { cx: 76, cy: 390, fill: blue },
];

/**
 * Mere decoration: hidden from screen readers, transparent to touches, and rendered first so that
 * it lies behind the texts.
 */
function StillConfetti() {
  return (
    <View aria-hidden style={[StyleSheet.absoluteFill, { pointerEvents: 'none' }]}>
      <Svg {...SIZE}>
        {STRIPS.map(({ degrees, ...strip }) => (
          <Rect
            key={strip.x}
            {...strip}
            rx={1.5}
            transform={`rotate(${degrees} ${strip.x + strip.width / 2} ${strip.y + strip.height / 2})`}
          />
        ))}
        {DOTS.map((dot) => (
          <Circle key={dot.cx} {...dot} r={3.5} />
        ))}
      </Svg>
    </View>
  );
}

interface Props {
  content: MilestoneContent;
  selectedColor: MilestoneColorId;
  ref?: Ref<ComponentRef<typeof View>>;
}

/** The picture that is shared. */
export function MilestoneShareCard({ content, selectedColor, ref }: Props) {
  const accentColor = useCSSColorVariable(getMilestoneColor(selectedColor).ringVar);
  return (
    // A view that Android has flattened away can't be captured.
    <View ref={ref} collapsable={false} className="overflow-hidden rounded-lg bg-background-secondary" style={SIZE}>
      <StillConfetti />
      <View className="px-11 pt-[74px]">
        <MilestoneTexts content={content} selectedColor={selectedColor} allowFontScaling={false} />
      </View>
      <MilestoneIllustration color={accentColor} />
      <View className="flex-row items-center justify-center gap-xs pt-xs pb-xl">
        <QelText size="sm" color="secondary" allowFontScaling={false}>
          Powered by
        </QelText>
        <Logo width={121} />
      </View>
    </View>
  );
}
