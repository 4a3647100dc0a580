/*
 * Shows one liability and changes which account it belongs to. Pressing a row without an account
 * opens the account picker, and pressing a linked one opens a sheet of actions. They all end in
 * `link`, which takes an account's id, or null to unlink. The sheet's own actions catch a failure
 * with an alert, while the picker receives `link` itself and with it the promise.
 */
import type { Common_GetSpinwheelCreditReportQuery } from '@common/generated/graphql';
import {
  getSpinwheelLiabilityType,
  RECURRING_ACCOUNT_FILTERS,
  spinwheelFrequencyToQuorvanFrequency,
} from '@common/lib/recurring/creditReport';
import { USE_STATEMENT_DUE_DATE_VALUE } from '@common/rules/recurring';
import { getFrequencyLabel } from '@common/lib/recurring/frequencies';
import { Icon } from '@/components/kit/media/Icon';
import { useActionSheet } from '@/components/kit/overlays/useActionSheet';
import { QelPressable } from '@/components/qel/QelPressable';
import { QelText } from '@/components/qel/QelText';
import { QelView } from '@/components/qel/QelView';
import { alertFailedWrite } from '@/lib/errors/alerts';
import { useWrite } from '@/lib/graphQl/useWrite';
import { useNavigation } from '@/navigation/useNavigation';
import { SelectAccountScreenRoute } from '@/screens/accounts/routes';
import { MerchantLogo } from '@/screens/merchants/shared/MerchantLogo';
import { CREATE_SPINWHEEL_ACCOUNT_MAPPING } from './documents';

/**
 * Taken from the query's result, so a changed selection in the query changes this type too.
 */
type Liability = Common_GetSpinwheelCreditReportQuery['creditReportLiabilityAccounts'][number];

/** Whether somebody said so: its bills are known, but not followed. */
const isNotRecurring = ({ lastStatement, recurringTransactionStream }: Liability) =>
  !!lastStatement && !recurringTransactionStream;

/** "Credit card · Every month" */
function describe(liability: Liability) {
  const frequency = getFrequencyLabel(spinwheelFrequencyToQuorvanFrequency(liability.termsFrequency));
  // "Not recurring" takes the place of the frequency. An empty part is filtered out before
  // joining, so a card without a known frequency reads "Credit card", with no dot left over.
  return [getSpinwheelLiabilityType(liability.liabilityType), isNotRecurring(liability) ? 'Not recurring' : frequency]
    .filter(Boolean)
    .join(' · ');
}

/** A card or loan of the credit report, and the household's account that it belongs to. */
export function LiabilityRow({ liability }: { liability: Liability }) {
  const { showModal } = useNavigation();
  const [renderSheet, showSheet] = useActionSheet();
  const createMapping = useWrite(CREATE_SPINWHEEL_ACCOUNT_MAPPING);
  const { account, spinwheelLiabilityId, recurringTransactionStream: stream } = liability;

  // Leaves a rejection to the caller. The stream's present schedule is sent along: day 15 goes out
  // as "15", a stream without a day sends `USE_STATEMENT_DUE_DATE_VALUE` as a string, and without
  // a stream the day is undefined.
  const link = (accountId: string | null) =>
    createMapping({
      input: {
        accountMapping: [
          {
            spinwheelLiabilityId,
            accountId,
            // A bill that isn't recurring has neither, and the server goes on with those from before.
            baseDate: stream?.baseDate,
            dayOfTheMonth: stream ? String(stream.dayOfTheMonth ?? USE_STATEMENT_DUE_DATE_VALUE) : undefined,
          },
        ],
      },
    });

  // Following the bills again is the same write with the account unchanged; there is no separate
  // mutation for it.
  const linkAgain = () => link(account?.id ?? null).catch(alertFailedWrite);

  // A row that isn't linked passes an undefined `accountId`, so the picker gets no current
  // account.
  const openAccounts = () =>
    showModal(SelectAccountScreenRoute, {
      accountId: account?.id,
      accountFilters: RECURRING_ACCOUNT_FILTERS,
      onSelect: link,
    });

  const row = (
    <QelPressable
      aria-haspopup="dialog"
      onPress={account ? showSheet : openAccounts}
      className="flex-row items-center gap-sm border-b border-divider-primary p-default active:bg-background-primary-hover web:hover:bg-background-primary-hover"
    >
      <MerchantLogo url={liability.logoUrl} size={40} />
      <QelView className="flex-1 gap-3xs">
        <QelText weight="medium" numberOfLines={2}>
          {liability.name}
        </QelText>
        <QelText size="sm" color="secondary">
          {describe(liability)}
        </QelText>
        <QelText size="sm" color={account ? 'secondary' : 'link'} numberOfLines={2}>
          {account ? `Linked to ${account.displayName}` : 'Link to an account'}
        </QelText>
      </QelView>
      <Icon name="chevron-right" color="content.secondary" />
    </QelPressable>
  );
  // The options are built for every row, but only one with an account opens the sheet, so "Unlink"
  // is never offered without a link.
  return renderSheet({
    title: liability.name,
    options: [
      ...(isNotRecurring(liability) ? [{ title: 'Follow its bills again', onPress: () => void linkAgain() }] : []),
      { title: 'Link to another account', onPress: openAccounts },
      { title: 'Unlink', style: 'destructive', onPress: () => void link(null).catch(alertFailedWrite) },
    ],
    children: row,
  });
}
