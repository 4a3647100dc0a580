/*
 * Draws one merchant as a pressable row: the logo, then the name above its number of transactions.
 * It keeps no state, and what a press does is left to the caller.
 */
import { View } from 'react-native';
import { QelPressable, type QelPressableProps } from '@/components/qel/QelPressable';
import { QelText } from '@/components/qel/QelText';
import { pluralize } from '@/lib/privacy/formatNumbers';
import { MerchantLogo } from './MerchantLogo';

interface Props extends Pick<QelPressableProps, 'disabled'> {
  name: string;
  logoUrl?: string | null;
  transactionCount: number;
  onPress?: () => void;
}

/**
 * The rest holds only disabled and onPress, which go to the pressable untouched. The name is cut
 * to one line, so a long one can't make its row taller than the others.
 */
export function MerchantListItem({ name, logoUrl, transactionCount, ...props }: Props) {
  return (
    <QelPressable
      {...props}
      className="flex-row items-center gap-sm border-b border-divider-primary bg-background-primary px-default py-sm active:bg-background-primary-hover web:hover:bg-background-primary-hover"
    >
      <MerchantLogo url={logoUrl} />
      <View className="flex-1">
        <QelText numberOfLines={1}>{name}</QelText>
        <QelText size="sm" color="secondary">
          {pluralize('transaction', transactionCount, { inclusive: true })}
        </QelText>
      </View>
    </QelPressable>
  );
}
