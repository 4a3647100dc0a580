/*
 * Builds the menu of one account from its derived flags, its closing date and a feature flag. Each
 * action is listed in menu order behind its own condition, and `compact` removes those whose
 * condition failed. Pressing an action opens a modal that is given the account's id or, for
 * support, its credential's. The flags are returned with the actions so that a caller can decide
 * by the same values.
 */
import { compact } from 'es-toolkit';
import { useMemo } from 'react';
import type { ContextMenuAction } from '@/components/kit/overlays/ContextMenu';
import { useNavigation } from '@/navigation/useNavigation';
import { SelectSecurityScreenRoute } from '@/screens/investments/routes';
import { AddTransactionScreenRoute } from '@/screens/transactions/routes';
import { ContactSupportTopic, type AccountFieldsFragment } from '@common/generated/graphql';
import type { Maybe } from '@common/lib/guards';
import { OWNERSHIP_SHARED_VALUE } from '@common/lib/ownershipSet';
import { getDerivedAccountFlags } from './accountFlags';
import { EditAccountScreenRoute } from '../routes';
import { useHasInvestmentTransactions } from './useHasInvestmentTransactions';

type AccountFlags = ReturnType<typeof getDerivedAccountFlags>;

interface Options {
  /** Called when a transaction has been added. */
  onAddTransaction?: () => void;
}

/** The actions of an account's menu, and the flags that decided them. Both are empty until there is an account. */
export function useAccountContextOptions(account: Maybe<AccountFieldsFragment>, { onAddTransaction }: Options = {}) {
  const { showModal, showModalByName } = useNavigation();
  const hasInvestmentTransactions = useHasInvestmentTransactions();

  // The list is rebuilt when a dependency changes identity, so a caller should pass a stable
  // `onAddTransaction` to keep it from changing on every render.
  return useMemo((): [ContextMenuAction[], Partial<AccountFlags>] => {
    if (!account) return [[], {}];
    const accountId = account.id;
    // An account without a single owner is a joint one. The form then starts with the shared value
    // instead of an empty owner.
    const ownerUserId = account.ownedByUser?.id ?? OWNERSHIP_SHARED_VALUE;
    const flags = getDerivedAccountFlags(account);
    // A closed account can still be edited, but takes no new transactions or holdings.
    const isOpen = !account.deactivatedAt;
    // The feature flag can add the action for investment accounts that lack it by their own rules;
    // it doesn't take it from an account that has it.
    const canAddTransaction = flags.canAddTransaction || (hasInvestmentTransactions && flags.isInvestments);

    // A failed condition leaves false in the list, and `compact` takes it out without disturbing
    // the order of the rest.
    const actions = compact<ContextMenuAction | false>([
      { title: 'Edit account', icon: 'edit', onPress: () => showModal(EditAccountScreenRoute, { accountId }) },
      isOpen &&
        canAddTransaction && {
          title: 'Add transaction',
          icon: 'plus-circle',
          onPress: () =>
            showModal(AddTransactionScreenRoute, {
              initialValues: { accountId, ownerUserId },
              onDone: onAddTransaction,
            }),
        },
      flags.areHoldingsSupported &&
        isOpen && {
          title: 'Add holding',
          icon: 'plus-circle',
          // A holding starts with the choice of a security; the account id goes along so that the
          // later steps know where it belongs.
          onPress: () => showModal(SelectSecurityScreenRoute, { accountId }),
        },
      flags.canReportIssue && {
        title: 'Contact support',
        icon: 'help-circle',
        // The credential id may be undefined, so the form has to open without one. The topic is
        // set beforehand.
        onPress: () =>
          showModalByName('ContactSupportScreen', {
            initialValues: { credentialId: account.credential?.id, topic: ContactSupportTopic.CONNECTION_ISSUE },
          }),
      },
      flags.isAppleCard && {
        title: 'Import statement',
        icon: 'download',
        onPress: () => showModalByName('AppleCardHowToScreen', { closeButton: true, intent: { accountId } }),
      },
    ]);
    // These are the full flags, whereas without an account the object is empty; hence the
    // `Partial` in the return type.
    return [actions, flags];
  }, [account, hasInvestmentTransactions, onAddTransaction, showModal, showModalByName]);
}
