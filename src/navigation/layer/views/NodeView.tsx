/*
 * Draws the part of the navigation tree that an id stands for, by the kind of its shape: a screen,
 * a stack, tabs, a side menu or a split view. A menu draws its centre through `NodeView` again, so
 * shapes can nest; tabs and split views go straight to a stack. Layout and reach follow the
 * options and navigation state, and hidden or covered parts stay mounted where they would
 * otherwise lose their state.
 */
import { memo } from 'react';
import { Platform, useWindowDimensions, View } from 'react-native';
import { useNavigationState, useRoute } from '@react-navigation/native';
import { createBottomTabNavigator } from '@react-navigation/bottom-tabs';
import { createDrawerNavigator, useDrawerStatus } from '@react-navigation/drawer';
import { cn } from '@/theme/classNames';
import { wideWindowPx } from '@/theme/tokens';
import { useCSSColorVariable } from '@/theme/useCSSColorVariable';
import { useTaken } from '../../pinnedBars';
import { AboveTabBar } from '../../useBottomInset';
import { getShape } from '../build';
import { getFrontId } from '../events';
import { getOptions, useLayerValue, useOptions } from '../items';
import { isDrawerOpen } from '../tree';
import { FocusScope } from './FocusScope';
import { covered, outOfSight, useCovered } from './covered';
import { ScreenBody, StackView } from './StackView';
import { TabBar, useHidesTabBar } from './TabBar';

const Tabs = createBottomTabNavigator();
const Menu = createDrawerNavigator();

const DRAWER_WIDTH = 304;
/** Enough of the page stays in sight to be pressed. */
const DRAWER_MIN_GAP = 56;

/**
 * One shared element: when `TabStack` redraws because the chosen tab changed, React meets the same
 * element again and skips the stack inside.
 */
const STACK = <StackView />;

/** The chosen tab stays in sight behind a sheet. */
function TabStack() {
  const { key } = useRoute();
  // Compares keys instead of asking for focus, which a tab loses as soon as a modal opens above
  // the tabs.
  const isChosen = useNavigationState(({ routes, index }) => routes[index]?.key === key);
  const hidesTabBar = useHidesTabBar(key);
  return (
    <AboveTabBar value={!hidesTabBar}>
      <View className={cn('flex-1', !isChosen && outOfSight)}>{STACK}</View>
    </AboveTabBar>
  );
}

/**
 * Each stack's id serves as the name of its tab's route. `lazy` leaves a tab undrawn until it is
 * first chosen.
 */
function TabsView({ id, stackIds }: { id: string; stackIds: string[] }) {
  return (
    <Tabs.Navigator
      backBehavior="none"
      screenOptions={{ headerShown: false, lazy: true }}
      tabBar={({ state, insets }) => <TabBar id={id} state={state} insets={insets} />}
    >
      {stackIds.map((stackId) => (
        <Tabs.Screen key={stackId} name={stackId} component={TabStack} />
      ))}
    </Tabs.Navigator>
  );
}

function MenuCenter({ id }: { id: string }) {
  // While the drawer is open, the page beneath it is out of reach of the keyboard and of screen
  // readers.
  const reach = useCovered(useDrawerStatus() === 'open');
  return (
    <View className="flex-1" {...reach}>
      <NodeView id={id} />
    </View>
  );
}

function MenuView({ menuId, centerId }: { menuId: string; centerId: string }) {
  // The screen in front decides whether a swipe opens the menu; without a setting it does.
  const isEnabled = useLayerValue(() => getOptions(getFrontId()).sideMenu?.left?.enabled !== false);
  // A window 390 wide gives min(304, 334) = 304, and one 320 wide gives min(304, 264) = 264.
  const width = Math.min(DRAWER_WIDTH, useWindowDimensions().width - DRAWER_MIN_GAP);
  const overlayColor = useCSSColorVariable('overlay.backdrop');
  return (
    <Menu.Navigator
      screenOptions={{
        headerShown: false,
        drawerType: 'front',
        drawerStyle: { width, overflow: 'hidden', borderTopRightRadius: 24, borderBottomRightRadius: 24 },
        overlayColor,
        overlayAccessibilityLabel: 'Close menu',
        swipeEnabled: isEnabled && Platform.OS !== 'web',
      }}
      drawerContent={({ state }) => (
        <FocusScope isActive={isDrawerOpen(state)} className="flex-1" {...covered(!isDrawerOpen(state))}>
          <ScreenBody id={menuId} />
        </FocusScope>
      )}
    >
      <Menu.Screen name="center">{() => <MenuCenter id={centerId} />}</Menu.Screen>
    </Menu.Navigator>
  );
}

function SplitView({ id, menuId }: { id: string; menuId: string }) {
  const { displayMode, maxWidth } = useOptions(id).splitView ?? {};
  // A window that has become narrow keeps this root for as long as a form in it is being filled in.
  const hasRoom = useWindowDimensions().width >= wideWindowPx;
  const isMenuShown = displayMode !== 'hidden' && hasRoom;
  // Reports the menu's width as taken on the left, and 0 while the menu is hidden or has no
  // `maxWidth`.
  useTaken('left', id, (isMenuShown && maxWidth) || 0);
  return (
    <View className="flex-1 flex-row">
      {isMenuShown && (
        <View className="border-r border-divider-primary" style={{ width: maxWidth }}>
          <ScreenBody id={menuId} />
        </View>
      )}
      <View className="flex-1">
        <StackView />
      </View>
    </View>
  );
}

/** Draws whatever an id stands for. */
export const NodeView = memo(function NodeView({ id }: { id: string }) {
  const shape = useLayerValue(() => getShape(id));
  switch (shape?.kind) {
    case 'component':
      return (
        <View role="main" className="flex-1">
          <ScreenBody id={id} />
        </View>
      );
    // A stack needs no id here, because its navigator takes its state from the route around it.
    case 'stack':
      return <StackView />;
    case 'tabs':
      return <TabsView id={id} stackIds={shape.stackIds} />;
    case 'menu':
      return <MenuView menuId={shape.menuId} centerId={shape.centerId} />;
    case 'split':
      return <SplitView id={id} menuId={shape.menuId} />;
    default:
      return null;
  }
});
