/*
 * Loads a transaction with its parts, lets the user edit them and saves the result. The first
 * answer is turned into form values once and kept in state, while later reloads only renew the
 * transaction that is passed along. Saving goes through the form and removing all splits through a
 * direct write, but both use the same mutation. Either way the screen is left first and the caller
 * is told afterwards; only a save can also offer a rule.
 */
import { useMemo, useState } from 'react';
import { LoadingArea } from '@/components/kit/feedback/LoadingArea';
import { Screen } from '@/components/kit/layout/Screen';
import { alertFailedWrite } from '@/lib/errors/alerts';
import { useQuery } from '@/lib/graphQl/useQuery';
import { useWrite } from '@/lib/graphQl/useWrite';
import { useScreenRetry } from '@/lib/hooks/useScreenRetry';
import { useStableCallback } from '@/lib/hooks/useStableCallback';
import { ContextMenuNavButton } from '@/navigation/bars/ContextMenuNavButton';
import { NavBar } from '@/navigation/bars/NavBar';
import { makeLayoutComponent } from '@/navigation/layouts';
import { useNavigation } from '@/navigation/useNavigation';
import { useReloadOn } from '@/navigation/useReloadOn';
import type { Common_SplitTransactionMutationMutation as SplitResult } from '@common/generated/graphql';
import { TransactionDetailNotFoundMessage } from '../detail/TransactionDetailNotFoundMessage';
import { getRuleInitialValues } from '../ruleOffers/splitRule';
import { useSplitRuleToast } from '../ruleOffers/SplitTransactionRuleToast';
import { SPLIT_TRANSACTION_MUTATION, TRANSACTION_SPLIT_QUERY } from './documents';
import { SplitTransactionForm } from './SplitTransactionForm';
import { getInitialFormValues, transformSplitValuesForSubmit, type Split, type SplitFormValues } from './splitValues';

type Props = {
  transactionId: string;
  /** What every split that is added on this visit starts from. */
  initialSplitData?: Split;
  /** Called after the splits were saved or removed. */
  onSubmitSuccess?: (result: SplitResult) => void;
};

export function SplitTransactionScreen({ transactionId, initialSplitData, onSubmitSuccess }: Props) {
  const { goBack, popToRoot, canCloseModal } = useNavigation();
  // The form reads its values once, so they must not be the cache's old ones.
  const { data, error, refetch } = useQuery(TRANSACTION_SPLIT_QUERY, {
    variables: { id: transactionId },
    fetchPolicy: 'no-cache',
  });
  // An error takes over the screen only while there is no data to show.
  const { screenError } = useScreenRetry({ error: !data && error, retryFn: refetch });
  // Another amount would leave another rest to split.
  useReloadOn(['transactions'], refetch);
  const updateSplits = useWrite(SPLIT_TRANSACTION_MUTATION);
  const ruleToast = useSplitRuleToast();
  const [isRemoving, setIsRemoving] = useState(false);
  const transaction = data?.getTransaction;
  // Kept apart from the query's data, so that a reload doesn't hand the form new initial values in
  // the middle of an edit.
  const [opened, setOpened] = useState<SplitFormValues>();
  // Setting state while rendering makes React render again at once. The check for an earlier value
  // is what stops this from repeating forever.
  if (transaction && !opened) setOpened(getInitialFormValues(transaction));

  // An empty list of parts is what removes the splits.
  const removeAllSplits = useStableCallback(async () => {
    setIsRemoving(true);
    try {
      const updateTransactionSplit = await updateSplits({ input: { transactionId, splitData: [] } });
      // The screens beneath a pushed one may show parts that are gone now.
      if (canCloseModal()) goBack();
      else popToRoot();
      // Wrapped under the mutation's field name, so that the caller gets the same shape as after a
      // save.
      onSubmitSuccess?.({ updateTransactionSplit });
    } catch (failure) {
      // Reset only on failure, since success leaves the screen. The hidden form then shows again
      // with its edits.
      setIsRemoving(false);
      alertFailedWrite(failure);
    }
  });

  // Opens a toast that counts the saved parts, such as "3 split transactions created" for three.
  // Without parts there is nothing to base a rule on, so none is offered.
  function offerRule({ updateTransactionSplit }: SplitResult) {
    const parts = updateTransactionSplit?.transaction?.splitTransactions ?? [];
    if (parts.length === 0) return;
    ruleToast.open({
      title: `${parts.length} split transactions created`,
      initialValues: getRuleInitialValues(transaction, parts),
      onPress: ruleToast.close,
    });
  }

  // React takes a newly made component for a different one and mounts it afresh, so the menu
  // button is made once and not on every render.
  const menu = useMemo(
    () =>
      makeLayoutComponent(ContextMenuNavButton, {
        actions: [
          { title: 'Remove all splits', icon: 'trash', style: 'destructive', onPress: () => void removeAllSplits() },
        ],
      }),
    [removeAllSplits],
  );
  // Counts the parts that the server knows, not those being drafted in the form.
  const canRemove = Boolean(transaction?.splitTransactions.length);

  // A transaction of null means that the server found none, while undefined means that no answer
  // has come yet. On submit, the new and the previous parts go through the same conversion, so
  // both lists carry the server's signs.
  return (
    <Screen backgroundColor="background.page" screenError={screenError}>
      <NavBar left={canRemove && { component: menu, pending: isRemoving }} right={{ icon: 'x', onPress: goBack }} />
      {(!data || isRemoving) && <LoadingArea />}
      {transaction === null && <TransactionDetailNotFoundMessage onPressOkay={goBack} />}
      {transaction && opened && (
        <SplitTransactionForm
          // Hidden rather than removed, so that its edits outlive a failed removal.
          style={isRemoving && { display: 'none' }}
          transaction={transaction}
          initialValues={opened}
          initialSplitData={initialSplitData}
          mutation={SPLIT_TRANSACTION_MUTATION}
          transformValuesBeforeSubmit={(values, before) => ({
            ...transformSplitValuesForSubmit(values, transaction.amount),
            previousSplitData: transformSplitValuesForSubmit(before, transaction.amount).splitData,
          })}
          onSubmitSuccess={(result) => {
            goBack();
            // Uses the transaction from this render, which is still at hand although the screen is
            // being left.
            offerRule(result);
            onSubmitSuccess?.(result);
          }}
        />
      )}
    </Screen>
  );
}
