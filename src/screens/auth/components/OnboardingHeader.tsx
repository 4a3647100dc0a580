/*
 * Sets a title and an optional subtitle, either at the start of the line or centred.
 */
import { View, type StyleProp, type ViewStyle } from 'react-native';
import { QelText } from '@/components/qel/QelText';
import { cn } from '@/theme/classNames';
import { preventOrphans } from '@common/lib/strings';

type Props = { title: string; subtitle?: string; centered?: boolean; style?: StyleProp<ViewStyle> };

export function OnboardingHeader({ title, subtitle, centered, style }: Props) {
  // Only centred text goes through preventOrphans. The subtitle is tested with `!!` below, so that
  // an empty string becomes false and no bare string lands in a View, which React Native does not
  // allow.
  const set = (text: string) => (centered ? preventOrphans(text) : text);
  const alignment = cn(centered && 'max-w-full text-center');

  return (
    <View className={cn('gap-xs', centered && 'items-center')} style={style}>
      <QelText role="heading" size="xl" weight="medium" className={alignment}>
        {set(title)}
      </QelText>
      {!!subtitle && (
        <QelText color="secondary" className={alignment}>
          {set(subtitle)}
        </QelText>
      )}
    </View>
  );
}
