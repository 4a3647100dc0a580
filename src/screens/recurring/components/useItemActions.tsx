/*
 * Builds the action sheet for a recurring item and opens it on demand. openActions stores the
 * chosen item in state, and the next render derives the options from it: first those for its
 * statement, if it has one, then those for its stream. Both option builders are hooks that return
 * a plain function, so their hooks run on each render even while no item is chosen. Entries that
 * don't apply come out as falsy values, which compact drops.
 */
import { compact, difference } from 'es-toolkit';
import { useState } from 'react';
import type { ActionSheetOption } from '@/components/kit/overlays/ActionSheet';
import { useActionSheet } from '@/components/kit/overlays/useActionSheet';
import { alertFailedWrite } from '@/lib/errors/alerts';
import { useStableCallback } from '@/lib/hooks/useStableCallback';
import { useNavigation } from '@/navigation/useNavigation';
import { useMarkAsNotRecurring } from '@/screens/merchants/shared/useMarkAsNotRecurring';
import type { Maybe } from '@common/lib/guards';
import { useStatementOperations } from '../billSync/useStatementOperations';
import { useRecurringStreams } from '../review/useRecurringStreams';
import { BillSyncScreenRoute, ChangeBillAmountScreenRoute } from '../routes';

/** A due date, or a stream as a whole. */
export interface ActionItem {
  stream: {
    id: string;
    name: string;
    merchant?: Maybe<{ id: string }>;
    creditReportLiabilityAccount?: Maybe<{ account?: Maybe<{ id: string }> }>;
  };
  amount?: Maybe<number>;
  isCompleted?: boolean;
  liabilityStatement?: Maybe<{ id: string; isBillAmountChanged: boolean }>;
}

function useStatementActions() {
  const { showModal } = useNavigation();
  const { markPaid, restoreAmount } = useStatementOperations();

  return ({ stream, amount, isCompleted, liabilityStatement: statement }: ActionItem): ActionSheetOption[] => {
    if (!statement) return [];
    const { id: statementId, isBillAmountChanged } = statement;
    return compact([
      {
        title: isCompleted ? 'Mark as unpaid' : 'Mark as paid',
        // An undefined isCompleted counts as not completed, so the press marks the statement as
        // paid.
        onPress: () => void markPaid(statementId, !isCompleted).catch(alertFailedWrite),
      },
      {
        title: 'Change amount',
        // The amount goes along with its sign, since the screen strips it; null becomes undefined
        // to suit the optional param.
        onPress: () =>
          showModal(ChangeBillAmountScreenRoute, { statementId, name: stream.name, amount: amount ?? undefined }),
      },
      isBillAmountChanged && {
        title: 'Restore the reported amount',
        onPress: () => void restoreAmount(statementId).catch(alertFailedWrite),
      },
    ]);
  };
}

/**
 * Takes the item at hook level, apart from the one given to the returned function, because the
 * streams query needs the merchant's id during render. Without a merchant the query is skipped.
 */
function useStreamActions(item: ActionItem | undefined) {
  const { showModal, showModalByName } = useNavigation();
  const merchantId = item?.stream.merchant?.id;
  const { streams, pendingStreams } = useRecurringStreams({ skip: !merchantId });
  // difference compares by identity, so it relies on pendingStreams holding the same objects as
  // streams. With no merchantId the filter would match streams that lack a merchant, which is why
  // isOneOfSeveral tests merchantId again.
  const ofMerchant = difference(streams, pendingStreams).filter(({ merchant }) => merchant?.id === merchantId);
  const markAsNotRecurring = useMarkAsNotRecurring();

  return ({ stream }: ActionItem): ActionSheetOption[] => {
    const { merchant, creditReportLiabilityAccount: liability } = stream;
    const accountId = liability?.account?.id;
    return compact([
      merchant && {
        title: 'Edit merchant',
        onPress: () =>
          showModalByName('EditMerchant', {
            merchantId: merchant.id,
            streamId: stream.id,
            hideOptions: true,
            initialValues: { isRecurring: true },
          }),
      },
      accountId && { title: 'Edit account', onPress: () => showModalByName('EditAccount', { accountId }) },
      liability && { title: 'Manage bill sync', onPress: () => showModal(BillSyncScreenRoute) },
      {
        title: 'Not recurring',
        style: 'destructive',
        // The count takes in the stream itself when it is among the ones not pending, hence more
        // than 1: two streams of the merchant give true, a single one gives false.
        onPress: () =>
          void markAsNotRecurring({
            streamId: stream.id,
            isCard: !!liability,
            isOneOfSeveral: !!merchantId && ofMerchant.length > 1,
          }),
      },
    ]);
  };
}

/** What can be done with an item. One sheet serves a whole list: draw `sheet`, and open it for the item in question. */
export function useItemActions() {
  const [item, setItem] = useState<ActionItem>();
  const [renderSheet, showSheet] = useActionSheet();
  const getStatementActions = useStatementActions();
  const getStreamActions = useStreamActions(item);

  // Both calls belong to one press, so the sheet is drawn with the title and options of the item
  // just chosen. The stable identity lets useItemHandlers keep its memoised handlers.
  const openActions = useStableCallback((chosen: ActionItem) => {
    setItem(chosen);
    showSheet();
  });
  const options = item ? [...getStatementActions(item), ...getStreamActions(item)] : [];
  return { openActions, sheet: renderSheet({ title: item?.stream.name, options }) };
}
