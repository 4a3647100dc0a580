/*
 * Wraps a child so that a tap, or a long press or right click, opens a list of actions next to it.
 * Either way in leads to the same show function, which measures the child, stores the result as
 * the anchor and opens the modal. The anchor and the window size then give the menu its position,
 * and a chosen item goes through choose from useMenu, which receives the action's own callback.
 */
import { cloneElement, useRef, useState, type ComponentRef, type ReactElement, type ReactNode } from 'react';
import { Pressable, ScrollView, useWindowDimensions, View, type StyleProp, type ViewStyle } from 'react-native';
import { GestureDetector, useLongPressGesture } from 'react-native-gesture-handler';
import { cancelPress } from '@/platform/cancelPress';
import { cn } from '@/theme/classNames';
import { FadeInView } from './FadeInView';
import { Icon, type IconName } from './Icon';
import { MenuModal } from './MenuModal';
import { placeMenu, type Anchor } from './placeMenu';
import { Text } from './Text';
import { useMenu } from './useMenu';

export type ContextMenuAction = {
  title: string;
  onPress?: () => void;
  icon?: IconName;
  style?: 'default' | 'destructive';
  /** Makes the action one of several choices; "on" is ticked. */
  state?: 'on' | 'off';
  disabled?: boolean;
  enabled?: boolean;
};

export type ContextMenuProps = {
  title?: string;
  actions: readonly ContextMenuAction[];
  /** Opens on a long press or a right click, and leaves the child's own press alone. */
  shouldOpenOnLongPress?: boolean;
  style?: StyleProp<ViewStyle>;
  /** For a menu that opens on a tap, the child is the button: it is given its `onPress`. */
  children: ReactElement<{ onPress?: () => void }>;
};

function MenuItem({ title, icon, style, state, disabled, enabled, onPress }: ContextMenuAction) {
  // Either flag can disable the item: disabled set to true, or enabled set to false. Leaving
  // enabled out keeps the item usable, while disabled true wins even over enabled true.
  const isDisabled = disabled || enabled === false;
  const color = style === 'destructive' ? 'content.danger' : 'content.primary';
  // The tick takes the icon's place: an action with icon "home" and state "on" shows "check", and
  // with "off" it shows "home". The tick is also put into words in the label, as in "Name,
  // selected".
  const trailingIcon = state === 'on' ? 'check' : icon;
  return (
    <Pressable
      role="menuitem"
      aria-label={state === 'on' ? `${title}, selected` : undefined}
      disabled={isDisabled}
      onPress={onPress}
      className={cn(
        'min-h-11 flex-row items-center gap-sm rounded-md px-sm py-xs active:bg-background-secondary-hover web:hover:bg-background-secondary',
        isDisabled && 'opacity-50',
      )}
    >
      <Text color={color} className="flex-1">
        {title}
      </Text>
      {trailingIcon && <Icon name={trailingIcon} size={16} color={color} />}
    </Pressable>
  );
}

function LongPressArea({ onLongPress, children }: { onLongPress: () => void; children: ReactNode }) {
  const gesture = useLongPressGesture({
    runOnJS: true,
    // The touch that became a long press began on the child as well, so its press is cancelled
    // before the menu opens.
    onActivate: () => {
      cancelPress();
      onLongPress();
    },
  });
  // A browser sends this for a right click and for the keyboard's menu key.
  const browserProps = {
    // Without preventDefault the browser would show its own context menu too.
    onContextMenu: (event: { preventDefault: () => void }) => {
      event.preventDefault();
      onLongPress();
    },
  };
  // The gesture needs a real native view to attach to; collapsable set to false stops React Native
  // from flattening this one away.
  return (
    <GestureDetector gesture={gesture} touchAction="manipulation">
      <View collapsable={false} {...browserProps}>
        {children}
      </View>
    </GestureDetector>
  );
}

/** A small menu that opens beside its child. */
export function ContextMenu({ title, actions, shouldOpenOnLongPress, style, children }: ContextMenuProps) {
  const { open, choose, modalProps } = useMenu();
  const window = useWindowDimensions();
  const trigger = useRef<ComponentRef<typeof View>>(null);
  // Undefined until the first measurement arrives; until then the menu is absolutely positioned
  // but has no placement.
  const [anchor, setAnchor] = useState<Anchor>();

  const show = () => {
    // With no actions there is nothing to choose, so the menu stays shut.
    if (actions.length === 0) return;
    // Measured on each opening, because the child may have moved since the last one. The result
    // comes through a callback, so open does not wait for it. The coordinates are relative to the
    // window, as are the dimensions passed to placeMenu.
    trigger.current?.measureInWindow((x, y, width, height) => setAnchor({ x, y, width, height }));
    open();
  };

  // In the list, onPress follows the spread of the action, so the wrapped callback replaces the
  // raw one; swapping the two would bypass choose.
  return (
    <>
      <View ref={trigger} collapsable={false} style={style}>
        {shouldOpenOnLongPress ? (
          <LongPressArea onLongPress={show}>{children}</LongPressArea>
        ) : (
          <TapArea onPress={show}>{children}</TapArea>
        )}
      </View>
      <MenuModal label={title ?? 'Options'} {...modalProps}>
        <FadeInView
          duration={140}
          startScale={0.96}
          style={[{ position: 'absolute' }, anchor && placeMenu(anchor, window)]}
        >
          <View className="shrink rounded-lg border border-divider-primary bg-background-primary p-2xs shadow-lg">
            {!!title && (
              <Text size="xsmall" color="content.secondary" lines={2} className="px-sm py-xs">
                {title}
              </Text>
            )}
            <ScrollView role="menu" alwaysBounceVertical={false}>
              {actions.map((action, index) => (
                <MenuItem key={index} {...action} onPress={() => choose(action.onPress)} />
              ))}
            </ScrollView>
          </View>
        </FadeInView>
      </MenuModal>
    </>
  );
}

/**
 * Cloning overwrites an onPress the child already has, so in tap mode the child cannot keep a
 * handler of its own. It must be a single element that acts on the onPress it is given.
 */
function TapArea({ onPress, children }: { onPress: () => void; children: ContextMenuProps['children'] }) {
  return cloneElement(children, { onPress });
}
