/*
 * Declares the screens and modals of the household area, each as a route that other code can open
 * without importing the screen itself. The import sits inside a function, so a screen's module is
 * loaded on demand and not together with this list. Each import then picks the named export as the
 * component. Titles, modal sizes and bar styles are set here and not in the screens.
 */
import { createNavigationRoute } from '@/navigation/createNavigationRoute';
import { lazyScreen } from '@/navigation/lazyScreen';
import { hideBackButton } from '@/navigation/presets';

/**
 * Has a path besides its name, as the members screen does. The other routes here are reached by
 * name only.
 */
export const HouseholdSettingsScreenRoute = createNavigationRoute(
  lazyScreen(() => import('./settings/HouseholdSettingsScreen').then((m) => m.HouseholdSettingsScreen)),
  { routeName: 'HouseholdSettings', path: 'settings/household', title: 'Household' },
);

export const HouseholdMembersScreenRoute = createNavigationRoute(
  lazyScreen(() => import('./members/HouseholdMembersScreen').then((m) => m.HouseholdMembersScreen)),
  { routeName: 'HouseholdMembersScreen', path: 'settings/members', title: 'Members' },
);

/**
 * Its modal size applies to the iPad, as with the other small modals below.
 */
export const EditMemberScreenRoute = createNavigationRoute(
  lazyScreen(() => import('./members/EditMemberScreen').then((m) => m.EditMemberScreen)),
  { routeName: 'EditMemberScreen', title: 'Household member details', ipadModalSize: 'small' },
);

/**
 * Has no title here because it depends on the refused action. The caller passes it along with the
 * variant and the owner's name.
 */
export const OwnerRestrictedActionScreenRoute = createNavigationRoute(
  lazyScreen(() => import('./members/OwnerRestrictedActionScreen').then((m) => m.OwnerRestrictedActionScreen)),
  { routeName: 'OwnerRestrictedAction', ipadModalSize: 'small' },
);

/**
 * Opened with the person to remove and a callback for when it is done, both of which reach the
 * screen as props.
 */
export const DeleteHouseholdMemberConfirmation = createNavigationRoute(
  lazyScreen(() => import('./members/DeleteMemberScreen').then((m) => m.DeleteMemberScreen)),
  { routeName: 'DeleteHouseholdMemberConfirmation', title: 'Remove member', ipadModalSize: 'small' },
);

export const InviteHouseholdMemberScreenRoute = createNavigationRoute(
  lazyScreen(() => import('./members/InviteHouseholdMemberScreen').then((m) => m.InviteHouseholdMemberScreen)),
  { routeName: 'InviteHouseholdMemberScreen', title: 'Invite member', ipadModalSize: 'small' },
);

/**
 * The invitation has already gone out by this point, so the back button is hidden and doesn't lead
 * back to the form. The modal's label names the screen, as there is no title.
 */
export const InviteHouseholdMemberSuccessScreenRoute = createNavigationRoute(
  lazyScreen(() =>
    import('./members/InviteHouseholdMemberSuccessScreen').then((m) => m.InviteHouseholdMemberSuccessScreen),
  ),
  { routeName: 'InviteHouseholdMemberSuccessScreen', options: { ...hideBackButton, modal: { label: 'Invite sent' } } },
);

/**
 * Takes its name from the modal's label too, since it sets no title.
 */
export const InviteHouseholdAdvisorScreenRoute = createNavigationRoute(
  lazyScreen(() => import('./members/InviteHouseholdAdvisorScreen').then((m) => m.InviteHouseholdAdvisorScreen)),
  {
    routeName: 'InviteHouseholdAdvisorScreen',
    ipadModalSize: 'small',
    options: { modal: { label: 'Invite your advisor' } },
  },
);

/**
 * The title is the same text that the modal gives its page, so the two should be changed together.
 */
export const BulkEditAccountOwnershipModalRoute = createNavigationRoute(
  lazyScreen(() => import('./owners/BulkEditAccountOwnershipModal').then((m) => m.BulkEditAccountOwnershipModal)),
  { routeName: 'BulkEditAccountOwnershipModal', title: 'Bulk edit account ownership' },
);

/**
 * Sets its own bar style and background, unlike the other routes here.
 */
export const SharedViewsWalkthroughModalRoute = createNavigationRoute(
  lazyScreen(() => import('./sharedViews/SharedViewsWalkthroughModal').then((m) => m.SharedViewsWalkthroughModal)),
  {
    routeName: 'SharedViewsWalkthroughModal',
    title: 'Shared views',
    navBarStyle: 'white',
    backgroundColor: 'background.primary',
  },
);

/**
 * Its title names the accounts and not the shared views, unlike the walkthrough above.
 */
export const SharedViewsSetupFlowRoute = createNavigationRoute(
  lazyScreen(() => import('./sharedViews/SharedViewsSetupFlow').then((m) => m.SharedViewsSetupFlow)),
  { routeName: 'SharedViewsSetupFlow', title: 'Accounts' },
);
