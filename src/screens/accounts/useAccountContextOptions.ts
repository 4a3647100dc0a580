/*
 * Builds an account's menu in two steps: `getEntries` describes every possible action as plain
 * data, and the hook keeps those that are offered and whose screen is registered, then turns them
 * into menu actions. Screens are reached by route name, so no screen's route object is imported
 * here. The feature flag and the caller's callback are passed into `getEntries`, which leaves it
 * free of hooks.
 */
import { useMemo } from 'react';
import type { IconName } from '@/components/kit/media/Icon';
import type { ContextMenuAction } from '@/components/kit/overlays/ContextMenu';
import { isRouteRegistered } from '@/navigation/routeRegistry';
import { useNavigation } from '@/navigation/useNavigation';
import { ContactSupportTopic, type AccountFieldsFragment } from '@common/generated/graphql';
import type { Maybe } from '@common/lib/guards';
import { OWNERSHIP_SHARED_VALUE } from '@common/lib/ownershipSet';
import { getDerivedAccountFlags } from './accountFlags';
import { RouteName } from './routeNames';
import { useHasInvestmentTransactions } from './useHasInvestmentTransactions';

type AccountFlags = ReturnType<typeof getDerivedAccountFlags>;

/**
 * One possible action, before it is decided whether it shows. `isOffered` speaks for the account
 * alone; whether the screen exists is checked apart. `props` is a bare object, so the compiler
 * doesn't compare it with what the route takes, and a renamed prop must be changed here by hand.
 */
interface Entry {
  title: string;
  icon: IconName;
  isOffered: boolean;
  routeName: string;
  props: object;
}

interface Options {
  /** Called when a transaction has been added. */
  onAddTransaction?: () => void;
}

/**
 * Returns all entries in menu order, including those not offered, so the order stays the same
 * whichever are filtered out later.
 */
function getEntries(
  account: AccountFieldsFragment,
  flags: AccountFlags,
  { onAddTransaction, hasInvestmentTransactions }: Options & { hasInvestmentTransactions: boolean },
): Entry[] {
  const accountId = account.id;
  // Without a single owner the account is a joint one, and a new transaction starts as shared.
  const ownerUserId = account.ownedByUser?.id ?? OWNERSHIP_SHARED_VALUE;
  return [
    { title: 'Edit account', icon: 'edit', isOffered: true, routeName: RouteName.EditAccount, props: { accountId } },
    {
      title: 'Add transaction',
      icon: 'plus-circle',
      isOffered: flags.canAddTransaction || (hasInvestmentTransactions && flags.isInvestments),
      routeName: RouteName.AddTransaction,
      props: { initialValues: { accountId, ownerUserId }, onDone: onAddTransaction },
    },
    {
      title: 'Add holding',
      icon: 'plus-circle',
      isOffered: flags.areHoldingsSupported && !account.deactivatedAt,
      routeName: RouteName.SelectSecurity,
      props: { accountId },
    },
    {
      title: 'Contact support',
      icon: 'help-circle',
      isOffered: flags.canReportIssue,
      routeName: RouteName.ContactSupport,
      props: { initialValues: { credentialId: account.credential?.id, topic: ContactSupportTopic.CONNECTION_ISSUE } },
    },
    {
      title: 'Import statement',
      icon: 'download',
      isOffered: flags.isAppleCard,
      routeName: RouteName.AppleCardHowTo,
      props: { closeButton: true, intent: { accountId } },
    },
  ];
}

/** The actions of an account's menu, and the flags that decided them. Both are empty until there is an account. */
export function useAccountContextOptions(account: Maybe<AccountFieldsFragment>, { onAddTransaction }: Options = {}) {
  const { showModalByName } = useNavigation();
  // Read here and not in `getEntries`, because a hook has to run on every render, also while there
  // is no account.
  const hasInvestmentTransactions = useHasInvestmentTransactions();

  // A new `onAddTransaction` on each render would rebuild the list each time, so callers should
  // keep it stable.
  return useMemo((): [ContextMenuAction[], Partial<AccountFlags>] => {
    if (!account) return [[], {}];
    // Derived once, then used both to choose the entries and as the second result, so the two
    // can't disagree.
    const flags = getDerivedAccountFlags(account);
    // An entry needs both conditions: one that suits the account is still dropped if its route
    // isn't registered, as pressing it would have no screen to open. The registry is not among the
    // dependencies, so routes should be registered before this first runs. For an account with no
    // flag set, "Edit account" alone remains, provided its route is there.
    const actions = getEntries(account, flags, { onAddTransaction, hasInvestmentTransactions })
      .filter(({ isOffered, routeName }) => isOffered && isRouteRegistered(routeName))
      .map(({ title, icon, routeName, props }) => ({ title, icon, onPress: () => showModalByName(routeName, props) }));
    return [actions, flags];
  }, [account, hasInvestmentTransactions, onAddTransaction, showModalByName]);
}
