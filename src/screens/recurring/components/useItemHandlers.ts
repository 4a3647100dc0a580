import { useMemo } from 'react';
import { useNavigation } from '@/navigation/useNavigation';
import type { CalendarItem } from '../calendar/useRecurringMonth';
import { PaymentStatusScreenRoute } from '../routes';
import type { ActionItem } from './useItemActions';

type Stream = ActionItem['stream'];

export interface ItemHandlers {
  /** Opens the merchant, at the month of a given day, or the account that a synced bill belongs to. */
  onPressStream: (stream: Stream, day?: string) => void;
  onPressPaymentStatus: (item: CalendarItem) => void;
  onOpenActions: (item: ActionItem) => void;
}

export const canOpenStream = ({ merchant, creditReportLiabilityAccount }: Stream) =>
  !!(merchant ?? creditReportLiabilityAccount?.account);

/** What the rows of a list do. The handlers keep their identity, so that only changed rows are drawn anew. */
export function useItemHandlers(onOpenActions: ItemHandlers['onOpenActions']): ItemHandlers {
  const { push, navigateToRouteName } = useNavigation();
  return useMemo(
    () => ({
      onPressStream: ({ merchant, creditReportLiabilityAccount }, day) => {
        const accountId = creditReportLiabilityAccount?.account?.id;
        if (merchant) navigateToRouteName('MerchantDetailContainer', { merchantId: merchant.id, startDate: day });
        else if (accountId) navigateToRouteName('AccountDetail', { accountId });
      },
      onPressPaymentStatus: ({ stream, liabilityStatement }) => {
        const { creditReportLiabilityAccount: account, name } = stream;
        if (!account || !liabilityStatement) return;
        push(PaymentStatusScreenRoute, { name, liabilityAccountId: account.id, statementId: liabilityStatement.id });
      },
      onOpenActions,
    }),
    [push, navigateToRouteName, onOpenActions],
  );
}
