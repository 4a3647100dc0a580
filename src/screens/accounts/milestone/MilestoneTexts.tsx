import { View } from 'react-native';
import { QelText } from '@/components/qel/QelText';
import type { MilestoneContent } from './milestoneContent';

const HEADLINE = 'font-secondary-book leading-[44px] tracking-tighter';

interface Props {
  content: MilestoneContent;
  accentColor: string;
  /** Off for the shared picture, whose size is fixed. */
  allowFontScaling?: boolean;
}

export function MilestoneTexts({ content, accentColor, allowFontScaling }: Props) {
  return (
    <View className="gap-md">
      <QelText weight="medium" allowFontScaling={allowFontScaling} style={{ color: accentColor }}>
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
