/*
 * Draws one reconciliation as a row with the account's logo and name, the date and the amount. The
 * history list passes `onPress` and gets a pressable row; the detail screen leaves it out and gets
 * a plain one.
 */
import { compact } from 'es-toolkit';
import { View } from 'react-native';
import { Icon } from '@/components/kit/media/Icon';
import { QelPressable } from '@/components/qel/QelPressable';
import { QelText } from '@/components/qel/QelText';
import { formatCurrency } from '@/lib/privacy/formatCurrency';
import type { LogoAccount } from '@/screens/accounts/shared/AccountLogo';
import { BorderedAccountLogo } from '@/screens/accounts/shared/BorderedAccountLogo';
import { isoDateToAbbreviatedMonthDayAndYear } from '@common/lib/dates';

type Props = {
  /**
   * Only the fields that are drawn, so the records of both queries fit without being converted.
   */
  record: { id: string; amount: number; createdAt: string; account: LogoAccount & { displayName: string } };
  /** Before the date. */
  dateLabel?: string;
  onPress?: (id: string) => void;
};

/** Spending that was covered: from which account, when and how much. */
export function ReconciliationRow({ record, dateLabel, onPress }: Props) {
  const { id, account, amount, createdAt } = record;
  // Shared by both variants. `compact` drops a missing label, so the date stands alone without a
  // leading space. The chevron appears only when the row leads somewhere.
  const row = (
    <>
      <BorderedAccountLogo account={account} size={40} />
      <View className="flex-1">
        <QelText numberOfLines={2}>{account.displayName}</QelText>
        <QelText size="sm" color="secondary">
          {compact([dateLabel, isoDateToAbbreviatedMonthDayAndYear(createdAt)]).join(' ')}
        </QelText>
      </View>
      <QelText className="tabular-nums">{formatCurrency(amount)}</QelText>
      {onPress && <Icon name="chevron-right" size={16} color="content.secondary" />}
    </>
  );
  const className = 'flex-row items-center gap-sm border-b border-divider-primary bg-background-primary p-default';

  // Without a handler the row is a plain view, with no pressed or hover colours to suggest an
  // action.
  if (!onPress) return <View className={className}>{row}</View>;
  return (
    <QelPressable
      onPress={() => onPress(id)}
      className={`${className} active:bg-background-primary-hover web:hover:bg-background-primary-hover`}
    >
      {row}
    </QelPressable>
  );
}
