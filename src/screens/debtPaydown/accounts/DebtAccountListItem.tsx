/*
 * Draws one debt as a row: name and balance above, terms and last update below, and a minimum
 * payment if there is a label for it. The wording comes from useDebtAccountLabels, and a press
 * opens the account's edit screen by its id. The page's card of missing terms and the grouped
 * lists both use it, with different optional props.
 */
import { View } from 'react-native';
import { RelativeDateLabel } from '@/components/kit/text/RelativeDateLabel';
import { QelPressable } from '@/components/qel/QelPressable';
import { QelText } from '@/components/qel/QelText';
import { formatCurrency } from '@/lib/privacy/formatCurrency';
import { useNavigation } from '@/navigation/useNavigation';
import { BorderedAccountLogo } from '@/screens/accounts/shared/BorderedAccountLogo';
import { EditAccountScreenRoute } from '@/screens/accounts/routes';
import { cn } from '@/theme/classNames';
import type { DebtAccount } from '../documents';
import { useDebtAccountLabels } from './debtAccountLabels';

/**
 * An account is enough to draw a row. Rows in the missing card and in the drawer have no colour
 * and no paid-in-full mark, and drawer rows keep their bottom line because isLastItemInGroup
 * defaults to false.
 */
interface Props {
  account: DebtAccount;
  /** The account's colour in the charts. */
  accountColor?: string;
  /** Whether it is a card whose bill is paid in full each month. */
  isPaidInFull?: boolean;
  /** The last included row, under which no line is drawn. */
  isLastItemInGroup?: boolean;
}

/** A debt with its terms. A press opens them for editing. */
export function DebtAccountListItem({ account, accountColor, isPaidInFull, isLastItemInGroup = false }: Props) {
  const { showModal } = useNavigation();
  const { displayName, displayBalance, displayLastUpdatedAt, type } = account;
  // The type's name is passed flat, in the same shape that the page uses to find debts with
  // missing terms, so the row and that card judge by the same fields.
  const labels = useDebtAccountLabels({ ...account, accountTypeName: type.name, isPaidInFull });
  // A label for missing terms takes the place of the interest rate and turns link-coloured, to
  // show that a press leads to filling it in.
  const { missingRequiredInfoLabel, interestRateLabel, minPaymentLabel } = labels;

  // The colour bar is positioned absolutely and takes no room, so rows with and without one line
  // up. In a group of three, the first two rows draw a line below and the third doesn't.
  return (
    <QelPressable
      onPress={() => showModal(EditAccountScreenRoute, { accountId: account.id })}
      className={cn(
        'flex-row items-center gap-sm px-default py-sm active:bg-background-primary-hover',
        !isLastItemInGroup && 'border-b border-divider-primary',
      )}
    >
      {!!accountColor && (
        <View className="absolute inset-y-3 left-0 w-1 rounded-r-full" style={{ backgroundColor: accountColor }} />
      )}
      <BorderedAccountLogo account={account} size={32} />
      <View className="flex-1">
        <View className="flex-row justify-between gap-sm">
          <QelText numberOfLines={2} className="shrink">
            {displayName}
          </QelText>
          <QelText className="tabular-nums">{formatCurrency(displayBalance)}</QelText>
        </View>
        <View className="flex-row justify-between gap-sm">
          <QelText size="sm" color={missingRequiredInfoLabel ? 'link' : 'secondary'} className="shrink">
            {missingRequiredInfoLabel ?? interestRateLabel}
          </QelText>
          <RelativeDateLabel
            short
            date={displayLastUpdatedAt}
            size="small"
            color="content.secondary"
            className="shrink-0"
          />
        </View>
        {!!minPaymentLabel && (
          <QelText size="sm" color="secondary">
            {minPaymentLabel}
          </QelText>
        )}
      </View>
    </QelPressable>
  );
}
