/*
 * Lists the app's destinations as rows, marks the one that is open and takes the person to the one
 * pressed. The navigation preference and the advice flag settle which destinations are tabs and
 * which belong to the side menu, and the split view shows both groups. The marked row is worked
 * out once, from the names of the screens in the main stack, and handed down. Destinations and
 * receipts pass the privacy gate and then go through leaveFor, while the profile and the settings
 * close the drawer and open as modals.
 */
import { ScrollView, View } from 'react-native';
import { useSafeAreaInsets } from 'react-native-safe-area-context';
import { TabRoute } from '@common/constants/navigation';
import { Badge } from '@/components/kit/feedback/Badge';
import { Logo } from '@/components/kit/media/Logo';
import { QelPressable } from '@/components/qel/QelPressable';
import { useIsFinancialAgentsEnabled } from '@/lib/flags/useIsFinancialAgentsEnabled';
import { layer } from '@/navigation/layer/commands';
import { useFirstScreenName, useTopScreenName } from '@/navigation/layer/useFirstScreenName';
import { makeLayoutComponentFromRoute, makeStackLayout } from '@/navigation/layouts';
import { getAddress } from '@/navigation/links/address';
import { passesPrivacyGate } from '@/navigation/privacyGate';
import { leaveFor } from '@/navigation/roots/place';
import { getRouteForName } from '@/navigation/routeRegistry';
import {
  BOTTOM_TABS_ID,
  getArrangement,
  getTabOf,
  isOfSettings,
  STACK_ID,
  TAB_INFO,
  TAB_ROUTE_TO_STACK_ROUTE,
} from '@/navigation/tabs';
import { useTabTitle } from '@/navigation/tabTitles';
import { useNavigation } from '@/navigation/useNavigation';
import { pageLinkProps } from '@/platform/pageLink';
import { MagicImportsScreenRoute } from '@/screens/receipts/routes';
import { useSelector } from '@/state/hooks';
import { getNavigationPreference } from '@/state/persistentUi/selectors';
import { useAiFeaturesEnabled } from '@/screens/aiFeatures/useAiFeaturesEnabled';
import { useTheme } from '@/theme/useTheme';
import { DrawerMenuItem } from './DrawerMenuItem';
import { UserAvatar } from './UserAvatar';

/** What the split view's column marks: the settings while one of their screens is open, or where the stack began. */
function useActiveRouteName() {
  // The settings are judged by the top screen's path, so any screen that counts as theirs marks
  // the one Settings row. Otherwise the first screen counts: with AccountDetail pushed onto
  // Accounts, Accounts stays marked.
  const first = useFirstScreenName(STACK_ID);
  const top = getRouteForName(useTopScreenName(STACK_ID) ?? '');
  return isOfSettings(top?.path) ? 'Settings' : first;
}

/**
 * One row for a tab's destination, whether or not it is a tab at present. The tab is mapped to its
 * stack route, and that route supplies both the link's address and the target of a press. A given
 * name takes precedence over the tab's title.
 */
function Destination({ tab, isActive, name }: { tab: TabRoute; isActive: boolean; name?: string }) {
  const theme = useTheme();
  const { icon, badge } = TAB_INFO[tab];
  const title = useTabTitle(tab);
  const route = getRouteForName(TAB_ROUTE_TO_STACK_ROUTE[tab]);

  function open() {
    // The gate is asked before anything moves. A press does nothing when no route is registered
    // under the name or when the gate refuses.
    if (route && passesPrivacyGate(route.routeName)) leaveFor(route, theme);
  }

  return (
    <DrawerMenuItem
      title={name ?? title}
      icon={icon}
      isActive={isActive}
      {...pageLinkProps(route && getAddress(route), open)}
      badge={badge && <Badge color={badge.color}>{badge.label}</Badge>}
    />
  );
}

/** The assistant's, where it is neither a tab nor among the menu's own entries. */
function AssistantItem({ isActive }: { isActive: boolean }) {
  // The row goes away only once loading has ended and the features turn out to be off.
  const { isAiFeaturesEnabled, isLoading } = useAiFeaturesEnabled();
  // Until it is known the row keeps its place, so that those below it stay in theirs.
  return (
    (isAiFeaturesEnabled || isLoading) && (
      <Destination tab={TabRoute.Assistant} name="AI Assistant" isActive={isActive} />
    )
  );
}

/** The one entry that no tab can be. */
function ReceiptsItem({ isActive }: { isActive: boolean }) {
  // Works from the route itself, as there is no tab to look up a title, an icon or a badge from.
  const theme = useTheme();

  function open() {
    if (passesPrivacyGate(MagicImportsScreenRoute.routeName)) leaveFor(MagicImportsScreenRoute, theme);
  }

  return (
    <DrawerMenuItem
      title="Receipts"
      icon="receipt"
      isActive={isActive}
      {...pageLinkProps(getAddress(MagicImportsScreenRoute), open)}
    />
  );
}

/**
 * For the two rows that open a modal: a modal does not replace the root, so the drawer is told
 * separately to hide. The other rows leave through leaveFor.
 */
const closeDrawer = () => layer.mergeOptions(BOTTOM_TABS_ID, { sideMenu: { left: { visible: false } } });

/** The person's own row, which leads to their profile among the settings. */
function ProfileItem() {
  const theme = useTheme();

  function open() {
    if (!passesPrivacyGate('ProfileSettings')) return;
    // A name without a registered route yields no entry, so the list can come out shorter than
    // two. If only ProfileSettings were registered, its layout would land in the first variable
    // and leave the second undefined, which is why both are checked before the modal is shown.
    const [settings, profile] = (['Settings', 'ProfileSettings'] as const).flatMap((name) => {
      const route = getRouteForName(name);
      return route ? makeLayoutComponentFromRoute(route, { theme }) : [];
    });
    closeDrawer();
    // The settings form the base of the modal's stack and the profile is laid on top, so going
    // back from the profile leads to the settings.
    if (settings && profile) layer.showModal({ stack: makeStackLayout(settings, undefined, [{ component: profile }]) });
  }

  return (
    <QelPressable
      onPress={open}
      className="mx-xs h-[46px] flex-row items-center rounded-lg pl-[13px] active:bg-background-secondary-hover web:hover:bg-background-secondary"
    >
      <UserAvatar />
    </QelPressable>
  );
}

/**
 * Opens the settings by their registered name, after the drawer has been told to close.
 */
function SettingsItem({ isActive }: { isActive: boolean }) {
  const { showModalByName } = useNavigation();

  function open() {
    closeDrawer();
    showModalByName('Settings');
  }

  return <DrawerMenuItem title="Settings" icon="settings" isActive={isActive} onPress={open} />;
}

/** The phone's drawer, with what the tab bar has no room for; on the split view, the column with every destination. */
export function DrawerMenu() {
  const { top, bottom, left } = useSafeAreaInsets();
  const { isIpadSplitView } = useNavigation();
  // Divides the destinations into those in the tab bar and those left to the menu. Both lists are
  // needed even where only the second is drawn, because the assistant's extra row depends on its
  // being in neither.
  const { tabs, sideMenu } = getArrangement(useSelector(getNavigationPreference), {
    offersAdvice: useIsFinancialAgentsEnabled(),
  });
  const activeRouteName = useActiveRouteName();
  // Destination rows compare tabs, so the route's name is turned back into one. Receipts and
  // Settings compare the name itself.
  const activeTab = getTabOf(activeRouteName);

  // On the split view the tabs' rows come first and the side menu's follow; otherwise only the
  // side menu's are drawn. The assistant's extra row looks through both lists in either case, so
  // with tabs it does not appear beside an assistant tab.
  return (
    <View
      role="navigation"
      aria-label="Menu"
      className="flex-1"
      style={{ paddingTop: top, paddingBottom: bottom, paddingLeft: left }}
    >
      <View className="h-14 flex-row items-center px-xl">
        <Logo width={110} />
      </View>
      <ScrollView alwaysBounceVertical={false} contentContainerClassName="gap-3xs py-xs">
        {[...(isIpadSplitView ? tabs : []), ...sideMenu].map((tab) => (
          <Destination key={tab} tab={tab} isActive={tab === activeTab} />
        ))}
        {![...tabs, ...sideMenu].includes(TabRoute.Assistant) && (
          <AssistantItem isActive={activeTab === TabRoute.Assistant} />
        )}
        <ReceiptsItem isActive={activeRouteName === MagicImportsScreenRoute.routeName} />
      </ScrollView>
      <View className="border-t border-divider-primary py-xs">
        <ProfileItem />
        <SettingsItem isActive={activeRouteName === 'Settings'} />
      </View>
    </View>
  );
}
