/*
 * Draws a title with an optional subtitle, either at the start or centred. Centred texts go
 * through `preventOrphans`, except for a title whose ending is too long for it.
 */
import { View, type StyleProp, type ViewStyle } from 'react-native';
import { QelText } from '@/components/qel/QelText';
import { cn } from '@/theme/classNames';
import { preventOrphans } from '@common/lib/strings';

type Props = { title: string; subtitle?: string; centered?: boolean; style?: StyleProp<ViewStyle> };

/** Two last words of more letters than this don't fit on a narrow phone's line; bound, they would break in mid-word. */
const LONGEST_TITLE_ENDING = 20;

/**
 * Counts the last two words without the space between them: "Two-factor authentication" has 10 +
 * 14 = 24 characters, which is over 20, so that title is left to wrap freely.
 */
const hasLongEnding = (title: string) => title.split(' ').slice(-2).join('').length > LONGEST_TITLE_ENDING;

export function OnboardingHeader({ title, subtitle, centered, style }: Props) {
  // Only the title is checked for a long ending; a centred subtitle is bound whatever its length.
  const set = (text: string) => (centered ? preventOrphans(text) : text);
  const alignment = cn(centered && 'max-w-full text-center');

  return (
    <View className={cn('gap-xs', centered && 'items-center')} style={style}>
      <QelText role="heading" size="xl" weight="medium" className={alignment}>
        {hasLongEnding(title) ? title : set(title)}
      </QelText>
      {!!subtitle && (
        <QelText color="secondary" className={alignment}>
          {set(subtitle)}
        </QelText>
      )}
    </View>
  );
}
