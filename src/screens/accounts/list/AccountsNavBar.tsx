/*
 * Builds the top bar of the accounts screen from a filter button, a button for linking an account
 * and a menu. The props' flags decide which of them appear and which actions the menu holds. The
 * actions are memoized first and the menu component is memoized on them, while the filter button
 * depends on its count and handler. A handler with a new identity therefore passes through these
 * steps and rebuilds the component that uses it.
 */
import { compact } from 'es-toolkit';
import { useMemo } from 'react';
import { BusinessEntitiesEventNames, SharedViewsEventNames } from '@common/constants/analytics';
import type { ContextMenuAction } from '@/components/kit/overlays/ContextMenu';
import { track } from '@/lib/analytics/analytics';
import { ContextMenuNavButton } from '@/navigation/bars/ContextMenuNavButton';
import { NavBar } from '@/navigation/bars/NavBar';
import { NavButtonComponent } from '@/navigation/bars/NavButton';
import { makeLayoutComponent } from '@/navigation/layouts';
import { useNavigation } from '@/navigation/useNavigation';
import { isLiquidGlassSupported } from '@/platform/device';
import { AccountGroupOrderScreenRoute } from '../routes';

/**
 * Narrows the names that bulkEdit accepts, so a misspelt route fails to compile.
 */
type BulkEditor = 'BulkEditAccountOwnershipModal' | 'BulkEditAccountBusinessEntityModal';

/** The handlers must keep their identity: each change draws the top bar's buttons anew. */
interface Props {
  hasAccounts: boolean;
  hasOwners: boolean;
  hasBusinessEntities: boolean;
  hasFilters: boolean;
  filterCount: number;
  isRefreshInProgress: boolean;
  onOpenFilters: () => void;
  onLinkAccount: () => void;
  onRefreshAll: () => unknown;
}

function useMenuActions({ hasOwners, hasBusinessEntities, isRefreshInProgress, onLinkAccount, onRefreshAll }: Props) {
  const { showModal, showModalByName, navigateToRouteName } = useNavigation();

  return useMemo(() => {
    const bulkEdit = (title: string, routeName: BulkEditor, eventName: string): ContextMenuAction => ({
      title,
      icon: 'edit-2',
      // The event is tracked on the press, before the modal opens, so it counts attempts to edit
      // and not saved changes.
      onPress: () => {
        track(eventName);
        showModalByName(routeName);
      },
    });

    // Conditions that don't hold leave false in the array, and compact drops it. Without the glass
    // bar, owners and businesses, three actions remain: refreshing, reordering and the institution
    // settings.
    return compact<ContextMenuAction | false>([
      isLiquidGlassSupported && { title: 'Link account', icon: 'plus', onPress: onLinkAccount },
      { title: 'Refresh all', icon: 'refresh-cw', disabled: isRefreshInProgress, onPress: () => void onRefreshAll() },
      hasOwners && bulkEdit('Edit owners', 'BulkEditAccountOwnershipModal', SharedViewsEventNames.EditOwnersClicked),
      hasBusinessEntities &&
        bulkEdit(
          'Edit businesses',
          'BulkEditAccountBusinessEntityModal',
          BusinessEntitiesEventNames.EditBusinessEntitiesClicked,
        ),
      { title: 'Reorder groups', icon: 'list', onPress: () => showModal(AccountGroupOrderScreenRoute) },
      {
        title: 'View institution settings',
        icon: 'landmark',
        // This goes to a screen by its route name, whereas the entries for editing and reordering
        // open modals.
        onPress: () => navigateToRouteName('InstitutionSettingsScreen'),
      },
    ]);
  }, [
    hasOwners,
    hasBusinessEntities,
    isRefreshInProgress,
    onLinkAccount,
    onRefreshAll,
    showModal,
    showModalByName,
    navigateToRouteName,
  ]);
}

export function AccountsNavBar(props: Props) {
  const { hasAccounts, hasFilters, filterCount, onOpenFilters, onLinkAccount } = props;
  const actions = useMenuActions(props);
  const menu = useMemo(() => makeLayoutComponent(ContextMenuNavButton, { actions }), [actions]);
  const filter = useMemo(
    () => makeLayoutComponent(NavButtonComponent, { icon: 'filter', badgeCount: filterCount, onPress: onOpenFilters }),
    [filterCount, onOpenFilters],
  );
  // The glass bar has less room, so there the menu offers the linking.
  const hasAddButton = !isLiquidGlassSupported || !hasAccounts;

  // Without accounts, the button for linking is the only one, on the glass bar too, because the
  // menu that would otherwise offer it is absent. With accounts, the glass bar shows the menu and,
  // if there is something to filter by, the filter button; other bars add the plus between them.
  return (
    <NavBar
      title="Accounts"
      right={[
        hasAccounts && hasFilters && { component: filter },
        hasAddButton && { icon: 'plus', accessibilityLabel: 'Link account', onPress: onLinkAccount },
        hasAccounts && { component: menu },
      ]}
    />
  );
}
