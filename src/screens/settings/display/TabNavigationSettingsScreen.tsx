/*
 * Lets the person drag the main screens between the tab bar and the side navigation. Both are
 * parts of one list, and a screen's side depends on whether it stands above or below the separator
 * item. After each drop `toNavigationPreference` reads the new order, and
 * `useNavigationPreference` holds it as a draft until Apply stores it.
 */
import { View } from 'react-native';
import { useSafeAreaInsets } from 'react-native-safe-area-context';
import { TabRoute } from '@common/constants/navigation';
import { AnalyticsEventNames } from '@common/constants/analytics';
import { Screen } from '@/components/kit/layout/Screen';
import { DraggableList } from '@/components/kit/lists/DraggableList';
import { DraggableRow } from '@/components/kit/lists/DraggableRow';
import { Icon } from '@/components/kit/media/Icon';
import { QelText } from '@/components/qel/QelText';
import { track } from '@/lib/analytics/analytics';
import { NavBar } from '@/navigation/bars/NavBar';
import { TAB_INFO } from '@/navigation/tabs';
import { getTabTitle, useTabTitle } from '@/navigation/tabTitles';
import { useNavigation } from '@/navigation/useNavigation';
import { showAlert } from '@/platform/alert';
import { LIST_COLUMN } from '@/theme/pageColumn';
import { SEPARATOR, toNavigationPreference, type TabListItem } from './tabOrder';
import { useNavigationPreference } from './useNavigationPreference';

/**
 * A component of its own, so that the title hook runs once for each label. `renderItem` could not
 * call it directly, as it has no tab to name for the separator.
 */
function TabLabel({ tab }: { tab: TabRoute }) {
  return (
    <View className="flex-1 flex-row items-center gap-default">
      <Icon name={TAB_INFO[tab].icon} size={18} color="content.primary" />
      <QelText numberOfLines={1} className="flex-1">
        {useTabTitle(tab)}
      </QelText>
    </View>
  );
}

/**
 * Used twice: in the list's header, with a count, and as the look of the separator item, without
 * one.
 */
function ListHeading({ title, count }: { title: string; count?: string }) {
  return (
    <View className="flex-row items-center justify-between border-b border-divider-primary bg-background-page px-default pb-xs pt-xl">
      <QelText role="heading" aria-level={2} size="sm" weight="medium" color="secondary">
        {title}
      </QelText>
      {!!count && (
        <QelText size="sm" color="secondary">
          {count}
        </QelText>
      )}
    </View>
  );
}

export function TabNavigationSettingsScreen() {
  const { goBack } = useNavigation();
  const { bottom } = useSafeAreaInsets();
  const preference = useNavigationPreference();
  const { tabs, sideDrawerTabs, maximumTabCount, isNavigationCustomized } = preference;

  // `to` is the index in the new order, so `items[to]` is the tab just dropped. It matters when
  // the bar is full: with room for five, dropping Goals below Budget at the end of the bar keeps
  // Goals there and sends Budget to the side navigation.
  function move(items: TabListItem[], to: number) {
    const moved = toNavigationPreference(items, items[to]);
    preference.setLocalNavigationPreference(moved);
    // Sent after each drop, whether or not the order is applied later.
    track(AnalyticsEventNames.MobileNavigationCustomized, {
      tabs: moved.tabs.map(getTabTitle),
      sideMenu: moved.sideMenu.map(getTabTitle),
    });
  }

  // The draft is stored before the screen is left, since it lives in this screen's state.
  function apply() {
    preference.persistNavigationPreference();
    goBack();
  }

  // Once confirmed, a reset changes the store directly; it does not wait for Apply.
  const askToReset = () =>
    showAlert('Reset to default?', undefined, [
      { text: 'Cancel', style: 'cancel' },
      { text: 'Reset', style: 'destructive', onPress: preference.resetNavigationPreference },
    ]);

  // The dashboard is drawn in the header as a locked row and cut from the list's data with
  // `slice(1)`, which relies on its being the first tab. `toNavigationPreference` puts it back
  // after a drop. With Dashboard and Goals as tabs and Budget at the side, the data are Goals,
  // separator, Budget, while the count still says 2.
  return (
    <Screen>
      <NavBar
        title="Edit navigation"
        right={
          isNavigationCustomized && [
            { text: 'Apply', color: 'content.link', onPress: apply },
            { text: 'Reset', color: 'content.secondary', onPress: askToReset },
          ]
        }
      />
      <DraggableList<TabListItem>
        data={[...tabs.slice(1), SEPARATOR, ...sideDrawerTabs]}
        keyExtractor={(item) => item}
        canDrag={(item) => item !== SEPARATOR}
        onDragEnd={({ data, to }) => move(data, to)}
        contentContainerStyle={[LIST_COLUMN, { paddingBottom: 40 + bottom }]}
        ListHeaderComponent={
          <>
            <ListHeading title="Tab bar navigation" count={`${tabs.length} of ${maximumTabCount}`} />
            <View className="min-h-14 flex-row items-center border-b border-divider-primary bg-background-primary px-default">
              <TabLabel tab={TabRoute.Dashboard} />
              <Icon name="lock" size={18} color="content.secondary" aria-label="Can't be moved" />
            </View>
          </>
        }
        renderItem={({ item, isActive }) =>
          item === SEPARATOR ? (
            <ListHeading title="Side navigation" />
          ) : (
            <DraggableRow isDragging={isActive} dragIconSide="right">
              <TabLabel tab={item} />
            </DraggableRow>
          )
        }
      />
    </Screen>
  );
}
