/*
 * Stacks the eyebrow, headline and subheader of a milestone. The wording comes in finished, and
 * only the eyebrow takes the selected colour, through its `textVar`, the shade meant for reading.
 * An emphasis, when there is one, is nested in the headline's text so that both flow and are
 * announced as one heading.
 */
import { View } from 'react-native';
import { QelText } from '@/components/qel/QelText';
import { useCSSColorVariable } from '@/theme/useCSSColorVariable';
import type { MilestoneContent } from './milestoneContent';
import { getMilestoneColor, type MilestoneColorId } from './milestoneLook';

/**
 * Shared by the headline and its nested emphasis, so that the italics keep the same font and line
 * height.
 */
const HEADLINE = 'font-secondary-book leading-[44px] tracking-tighter';

interface Props {
  content: MilestoneContent;
  selectedColor: MilestoneColorId;
  /** Off for the shared picture, whose size is fixed. */
  allowFontScaling?: boolean;
}

export function MilestoneTexts({ content, selectedColor, allowFontScaling }: Props) {
  const color = useCSSColorVariable(getMilestoneColor(selectedColor).textVar);
  return (
    <View className="gap-md">
      <QelText weight="medium" allowFontScaling={allowFontScaling} style={{ color }}>
        {content.eyebrow}
      </QelText>
      <QelText role="heading" size="3xl" allowFontScaling={allowFontScaling} className={HEADLINE}>
        {content.headline}
        {!!content.headlineEmphasis && (
          <QelText size="3xl" className={HEADLINE} style={{ fontStyle: 'italic' }}>
            {content.headlineEmphasis}
          </QelText>
        )}
      </QelText>
      <QelText color="secondary" allowFontScaling={allowFontScaling}>
        {content.subheader}
      </QelText>
    </View>
  );
}
