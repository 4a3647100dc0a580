/*
 * Draws the bottom tab bar and handles its presses. The bar shows only while the screen in front
 * allows it; its own colours come from the options of the tabs, and each tab's look from those of
 * its stack. A press on another tab changes the selection through the layer's options, and one on
 * the selected tab acts on its stack. Route keys serve as stack ids throughout.
 */
import { useWindowDimensions, View } from 'react-native';
import type { BottomTabBarProps } from '@react-navigation/bottom-tabs';
import { Icon, quorvanIconExists } from '@/components/kit/media/Icon';
import { Text } from '@/components/kit/text/Text';
import { QelPressable } from '@/components/qel/QelPressable';
import { cn } from '@/theme/classNames';
import { usePinnedBar } from '../../pinnedBars';
import { layer } from '../commands';
import { readTree } from '../container';
import { emit } from '../events';
import { getOptions, useLayerValue, useOptions } from '../items';
import { frontOf, idOf, pathTo, stackOf } from '../tree';
import { useLayerColor } from './useLayerColor';

/**
 * A fifth of a phone that is 360 points wide is just too narrow for "Transactions". That is also why the labels don't grow
 * with the system's text size.
 */
const LABEL_ROOM = { marginHorizontal: -2, maxWidth: '110%' } as const;
const NARROWEST = 360;

function Tab({ stackId, index, isSelected }: { stackId: string; index: number; isSelected: boolean }) {
  const color = useLayerColor();
  const { text, icon, fontFamily, fontSize, popToRoot, ...colors } = useOptions(stackId).bottomTab ?? {};
  // Without an icon this name means nothing, but it is read only where there is one. An icon that
  // has no filled form keeps its plain one when selected.
  const filledIcon = `${icon}-filled`;
  // A zoomed page or display has fewer points still, and shows each of them larger.
  const scale = Math.min(useWindowDimensions().width / NARROWEST, 1);

  function handlePress() {
    // The event goes out before the selection changes, and a tab that was not selected keeps its
    // stack as it was.
    if (!isSelected) {
      emit('tabSelected', { index });
      layer.mergeOptions(stackId, { bottomTabs: { currentTabIndex: index } });
      return;
    }
    // With only [a] in the stack, a is told that its tab was pressed again. With [a, b, c], the
    // stack goes back to a, unless `popToRoot` is false; then nothing happens.
    const [first, ...above] = stackOf(readTree(), stackId)?.routes ?? [];
    if (first && above.length === 0) emit('tabPressedAgain', { componentId: idOf(first) });
    else if (popToRoot !== false) layer.popToRoot(stackId);
  }

  return (
    <QelPressable
      role="tab"
      aria-label={text}
      aria-selected={isSelected}
      onPress={handlePress}
      className="max-w-[168px] flex-1 items-center justify-center gap-3xs rounded-lg pb-2xs pt-xs active:opacity-60"
    >
      <View
        className={cn('h-7 w-14 items-center justify-center rounded-pill', isSelected && 'bg-background-brand-subtle')}
      >
        {icon && (
          <Icon
            name={isSelected && quorvanIconExists(filledIcon) ? filledIcon : icon}
            size={20}
            color={color(isSelected ? colors.selectedIconColor : colors.iconColor)}
          />
        )}
      </View>
      <Text
        lines={1}
        size="xxsmall"
        allowFontScaling={false}
        color={color(isSelected ? colors.selectedTextColor : colors.textColor)}
        style={{ ...LABEL_ROOM, fontFamily, fontSize: fontSize && fontSize * scale, letterSpacing: 0 }}
      >
        {text}
      </Text>
    </QelPressable>
  );
}

/** Whether the screen in front, within the tabs or one of their stacks, wants no tab bar. */
export const useHidesTabBar = (id: string) =>
  useLayerValue(() => getOptions(frontOf(pathTo(readTree(), id).at(-1)?.route)).bottomTabs?.visible === false);

type TabBarProps = Pick<BottomTabBarProps, 'state' | 'insets'> & { id: string };

/**
 * The check stands outside `ShownTabBar`, so a hidden bar is unmounted together with its hooks,
 * the one that pins it included.
 */
export const TabBar = (props: TabBarProps) => (useHidesTabBar(props.id) ? null : <ShownTabBar {...props} />);

function ShownTabBar({ id, state, insets }: TabBarProps) {
  const color = useLayerColor();
  const { backgroundColor, borderColor } = useOptions(id).bottomTabs ?? {};

  // The bottom padding is the larger of the two values, not their sum: an inset of 34 gives 34,
  // and no inset gives 4.
  return (
    <View
      onLayout={usePinnedBar(id)}
      role="tablist"
      aria-label="Main"
      className="flex-row justify-center border-t"
      style={{
        backgroundColor: color(backgroundColor),
        borderColor: color(borderColor),
        paddingBottom: Math.max(insets.bottom, 4),
        paddingLeft: insets.left,
        paddingRight: insets.right,
      }}
    >
      {state.routes.map(({ key }, index) => (
        <Tab key={key} stackId={key} index={index} isSelected={index === state.index} />
      ))}
    </View>
  );
}
