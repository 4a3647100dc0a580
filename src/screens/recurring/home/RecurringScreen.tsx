/*
 * Puts the recurring screen together: a nav bar with filter and menu, a switch between two tabs,
 * and the content of the chosen one. The screen owns what both tabs share, namely the item
 * handlers, the sheet of actions and the empty state, and passes it down. The chosen tab also
 * reaches the nav bar, since it decides whether the filters offer grouping. Links that open the
 * screen are handled here too, whichever tab is shown.
 */
import { useMemo, useState } from 'react';
import { View } from 'react-native';
import { SegmentedControl } from '@/components/kit/inputs/SegmentedControl';
import { Screen } from '@/components/kit/layout/Screen';
import type { ContextMenuAction } from '@/components/kit/overlays/ContextMenu';
import { useShowEmptyState } from '@/lib/hooks/useShowEmptyState';
import { ContextMenuNavButton } from '@/navigation/bars/ContextMenuNavButton';
import { NavBar } from '@/navigation/bars/NavBar';
import { NavButtonComponent } from '@/navigation/bars/NavButton';
import { makeLayoutComponent } from '@/navigation/layouts';
import { useNavigation } from '@/navigation/useNavigation';
import { OnboardingToast } from '@/screens/accounts/shared/OnboardingToast';
import { useSelector } from '@/state/hooks';
import { getIsPrivacyMode } from '@/state/persistentUi/selectors';
import { PAGE_COLUMN } from '@/theme/pageColumn';
import { RECURRING } from '@common/copy/recurring';
import { RecurringUpcoming } from '../calendar/RecurringUpcoming';
import { useItemActions } from '../components/useItemActions';
import { useItemHandlers } from '../components/useItemHandlers';
import { useRecurringFilters } from '../filters/useRecurringFilters';
import { RecurringAll } from '../lists/RecurringAll';
import { AddRecurringScreenRoute, BillSyncScreenRoute } from '../routes';
import { useRecurringLink } from './useRecurringLink';
import { useSearchMenu } from './useSearchMenu';

type Tab = 'upcoming' | 'all';

const TABS: { title: string; value: Tab }[] = [
  { title: 'Upcoming', value: 'upcoming' },
  { title: 'All Recurring', value: 'all' },
];

function RecurringNavBar({ tab }: { tab: Tab }) {
  const { showModal } = useNavigation();
  // These hooks live in the nav bar, which is not rendered in the empty state. A household that
  // sees the sample therefore has no search running from here and no stored filters rewritten.
  const { filterCount, openFilters } = useRecurringFilters();
  const { search, isSearching, waitText } = useSearchMenu();

  // The nav bar takes a component and not an element. The memo keeps that component the same
  // between renders. A new one each time would be another type to React, which would then mount
  // the button anew.
  const filter = useMemo(
    () =>
      makeLayoutComponent(NavButtonComponent, {
        icon: 'filter',
        badgeCount: filterCount,
        // Grouping applies to the full list. The upcoming tab goes by date, so its filters open
        // without that section.
        onPress: () => openFilters({ showGroupBy: tab === 'all' }),
      }),
    [filterCount, openFilters, tab],
  );
  // A wait text blocks the search and is also the title of the menu, which tells the user why.
  // While a search runs, the item stays in the menu under another title, disabled, so a second one
  // cannot be started from it.
  const menu = useMemo(() => {
    const actions: ContextMenuAction[] = [
      {
        title: isSearching ? 'Finding recurring merchants...' : 'Find recurring merchants',
        icon: 'search',
        disabled: isSearching || !!waitText,
        onPress: () => void search(),
      },
      { title: 'Bill sync', icon: 'refresh-cw', onPress: () => showModal(BillSyncScreenRoute) },
    ];
    return makeLayoutComponent(ContextMenuNavButton, { actions, title: waitText });
  }, [isSearching, waitText, search, showModal]);

  return <NavBar title="Recurring" right={[{ component: filter }, { component: menu }]} />;
}

/** Every bill and paycheck: month by month, from that of a day on, or all in one list. */
export function RecurringScreen({ firstDay }: { firstDay?: string }) {
  const { showModal } = useNavigation();
  // Kept in this component alone, so each newly opened screen begins with the upcoming tab.
  const [tab, setTab] = useState<Tab>('upcoming');
  const [isEmpty] = useShowEmptyState();
  const isPrivacyMode = useSelector(getIsPrivacyMode);
  // The sheet is rendered once, below, and both tabs open it through the handlers. It has to stay
  // outside the tab content, which is unmounted on a switch.
  const { openActions, sheet } = useItemActions();
  const handlers = useItemHandlers(openActions);
  useRecurringLink();

  const TabContent = tab === 'upcoming' ? RecurringUpcoming : RecurringAll;
  // With the empty state on, the tabs still switch but their content is disabled, and the nav bar
  // has no buttons. The toast is left out in privacy mode, even if the state is empty.
  return (
    <Screen>
      {isEmpty ? <NavBar title="Recurring" right={[]} /> : <RecurringNavBar tab={tab} />}
      <View className="bg-nav-bar-primary-background">
        <View className="px-default pt-2xs pb-xs" style={PAGE_COLUMN}>
          <SegmentedControl options={TABS} value={tab} onChange={setTab} />
        </View>
      </View>
      <TabContent
        handlers={handlers}
        disabled={isEmpty}
        firstDay={firstDay}
        onPressAddRecurring={() => showModal(AddRecurringScreenRoute)}
      />
      {sheet}
      {isEmpty && !isPrivacyMode && <OnboardingToast title={RECURRING.EMPTY_STATE_TITLE} />}
    </Screen>
  );
}
