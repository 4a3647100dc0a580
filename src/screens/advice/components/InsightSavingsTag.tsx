/*
 * Draws a small pill with a savings amount, either as money saved or as money that could be saved.
 * One flag picks the background, the text colour, the wording and whether there is a check mark,
 * so a change to one state has to cover all four.
 */
import { View } from 'react-native';
import { Icon } from '@/components/kit/media/Icon';
import { QelText } from '@/components/qel/QelText';
import { formatCurrencyNoCents } from '@/lib/privacy/formatCurrency';
import { cn } from '@/theme/classNames';
import { FOUND_MONEY_ADVICE } from '@common/copy/foundMoneyAdvice';

export function InsightSavingsTag({ savings, isCompleted }: { savings: number; isCompleted: boolean }) {
  const amount = formatCurrencyNoCents(savings);
  return (
    <View
      className={cn(
        'flex-row items-center gap-2xs rounded-sm px-xs py-3xs',
        isCompleted ? 'bg-background-success' : 'bg-background-info',
      )}
    >
      {isCompleted && <Icon name="check" size={12} color="content.success" />}
      <QelText size="xs" weight="medium" color={isCompleted ? 'success' : 'info'}>
        {isCompleted ? FOUND_MONEY_ADVICE.SAVED(amount) : FOUND_MONEY_ADVICE.SAVE(amount)}
      </QelText>
    </View>
  );
}
