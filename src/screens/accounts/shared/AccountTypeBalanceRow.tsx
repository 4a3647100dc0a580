/*
 * Draws a row for one type of account: a dot in the type's colour, the title and an amount that
 * the caller has already worked out.
 */
import type { StyleProp, ViewStyle } from 'react-native';
import { Dot } from '@/components/kit/feedback/Dot';
import { Currency } from '@/components/kit/text/Currency';
import { QelPressable } from '@/components/qel/QelPressable';
import { QelText } from '@/components/qel/QelText';
import { getAccountColor } from './accountLook';
import { cn } from '@/theme/classNames';
import { Font } from '@/theme/typography';
import { useTheme } from '@/theme/useTheme';

interface Props {
  title: string;
  accountType: string;
  amount: number;
  onPress?: () => void;
  style?: StyleProp<ViewStyle>;
}

/**
 * The row is a `QelPressable` even without `onPress`; only the hover and pressed colours are left
 * out then. An amount counts as present only above zero, so 0 and -50 are both drawn in the
 * secondary colour, and 0.01 in the primary one.
 */
export function AccountTypeBalanceRow({ title, accountType, amount, onPress, style }: Props) {
  const theme = useTheme();
  return (
    <QelPressable
      useHapticFeedback
      onPress={onPress}
      className={cn(
        'h-13 shrink flex-row items-center gap-sm border-b border-divider-primary px-default',
        onPress && 'active:bg-background-primary-hover web:hover:bg-background-primary-hover',
      )}
      style={style}
    >
      <Dot size={8} color={getAccountColor(accountType, theme)} />
      <QelText numberOfLines={1} className="flex-1">
        {title}
      </QelText>
      <Currency value={amount} color={amount > 0 ? 'content.primary' : 'content.secondary'} style={Font.tabular} />
    </QelPressable>
  );
}
