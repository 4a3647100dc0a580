/*
 * Shares the active index between a row of tabs and their panels through a context. Pressing a tab
 * calls the context's setter, which is either the caller's `onChangeIndex` or the component's own
 * state. Tabs and panels are matched by the `index` given to them, not by their position.
 */
import { createContext, use, useMemo, useState, type ReactNode } from 'react';
import { View, type StyleProp, type ViewStyle } from 'react-native';
import type { LiteralColor } from '@/theme/colors';
import { useTheme } from '@/theme/useTheme';
import { Touchable } from '../buttons/Touchable';

type TabsState = { activeIndex: number; setActiveIndex: (index: number) => void };

const TabsContext = createContext<TabsState | undefined>(undefined);

function useTabsContext(componentName: string) {
  // The context has no default state, so a tab or panel outside `Tabs` throws here under its own
  // name.
  const tabs = use(TabsContext);
  if (!tabs) {
    throw new Error(
      `Used <${componentName}> component outside of TabsContext. Ensure you have a <Tabs> component higher in the tree.`,
    );
  }
  return tabs;
}

function useTabs() {
  const { activeIndex, setActiveIndex } = useTabsContext('Tab');
  return [activeIndex, setActiveIndex] as const;
}

function useTab(index: number) {
  const [activeIndex, setActiveIndex] = useTabs();
  return [activeIndex === index, () => setActiveIndex(index)] as const;
}

type TabsProps = {
  initialIndex?: number;
  index?: number;
  onChangeIndex?: (index: number) => void;
  children?: ReactNode;
};

/** Holds which tab is active and draws nothing itself: the caller sets the tabs in a row with the role "tablist". */
export function Tabs({ initialIndex = 0, index, onChangeIndex, children }: TabsProps) {
  const [ownIndex, setOwnIndex] = useState(initialIndex);
  // `index` wins over the own state even when it is 0, since `??` skips only null and undefined.
  // With `onChangeIndex` given, a press no longer updates `ownIndex`, so the caller must pass the
  // new `index` back. The memo spares consumers a render while nothing here changes; `setOwnIndex`
  // is stable and needs no entry in the list.
  const state = useMemo(
    () => ({ activeIndex: index ?? ownIndex, setActiveIndex: onChangeIndex ?? setOwnIndex }),
    [index, ownIndex, onChangeIndex],
  );
  return <TabsContext value={state}>{children}</TabsContext>;
}

type TabProps = {
  index: number;
  activeColor?: LiteralColor;
  style?: StyleProp<ViewStyle>;
  children: (state: { color: LiteralColor; isActive: boolean }) => ReactNode;
};

export function Tab({ index, activeColor, style, children }: TabProps) {
  const theme = useTheme();
  const [isActive, select] = useTab(index);
  const color = isActive ? (activeColor ?? theme.color.blue9) : theme.variables.color.content.secondary;
  return (
    <Touchable
      role="tab"
      aria-selected={isActive}
      onPress={select}
      className="flex-1 items-center border-b p-default web:hover:bg-content-secondary/10"
      style={[{ borderBottomColor: theme.color.gray5 }, style]}
    >
      {children({ color, isActive })}
      {isActive && <View className="absolute inset-x-0 -bottom-px h-0.5" style={{ backgroundColor: color }} />}
    </Touchable>
  );
}

export function TabPanel({ index, children }: { index: number; children?: ReactNode }) {
  // A panel that is not active is unmounted, so state inside it is lost when another tab opens.
  return useTabsContext('TabPanel').activeIndex === index ? children : null;
}
