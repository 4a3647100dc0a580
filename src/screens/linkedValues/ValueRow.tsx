/*
 * Draws one search result as a pressable row: the value on top, then the title, then a smaller
 * detail line, with a chevron at the right. The vehicle and the property list items both map their
 * data onto it, so a change of layout here reaches both searches.
 */
import { View } from 'react-native';
import { Icon } from '@/components/kit/media/Icon';
import { QelPressable } from '@/components/qel/QelPressable';
import { QelText } from '@/components/qel/QelText';
import { formatCurrencyNoCents } from '@/lib/privacy/formatCurrency';

interface Props {
  /**
   * Null and undefined are drawn as an amount of zero, not as a blank.
   */
  value: number | null | undefined;
  title: string;
  detail: string;
  onPress: () => void;
}

/** A property or a vehicle with what it is worth. */
export function ValueRow({ value, title, detail, onPress }: Props) {
  return (
    <QelPressable
      accessibilityRole="button"
      onPress={onPress}
      className="flex-row items-center gap-default border-b border-divider-primary bg-background-primary px-xl py-default active:bg-background-secondary"
    >
      <View className="flex-1 gap-2xs">
        <QelText>{formatCurrencyNoCents(value ?? 0)}</QelText>
        <QelText weight="medium">{title}</QelText>
        <QelText size="sm" color="secondary">
          {detail}
        </QelText>
      </View>
      <Icon name="chevron-right" size={22} color="content.secondary" />
    </QelPressable>
  );
}
