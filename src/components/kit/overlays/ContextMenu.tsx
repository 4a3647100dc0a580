import { cloneElement, useRef, useState, type ComponentRef, type ReactElement } from 'react';
import {
  Pressable,
  ScrollView,
  useWindowDimensions,
  View,
  type StyleProp,
  type ViewProps,
  type ViewStyle,
} from 'react-native';
import { useSafeAreaInsets } from 'react-native-safe-area-context';
import { LongPressArea } from '@/platform/gestures';
import { cn } from '@/theme/classNames';
import { FadeInView } from '../motion/FadeInView';
import { Icon, type IconName } from '../media/Icon';
import { MenuModal } from './menu/MenuModal';
import { placeMenu, type Anchor } from './menu/placeMenu';
import { Text } from '../text/Text';
import { useMenu } from './menu/useMenu';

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
  /** Opens on a long press or a right click, and leaves the child's own press alone. See `toScreenReaderActions`. */
  shouldOpenOnLongPress?: boolean;
  style?: StyleProp<ViewStyle>;
  /** For a menu that opens on a tap, the child is the button: it is given its `onPress`. */
  children: ReactElement<{ onPress?: () => void }>;
};

const canBeChosen = ({ disabled, enabled }: ContextMenuAction) => !disabled && enabled !== false;

/** Props for the control under a long-press menu: a screen reader offers the actions without the gesture. */
export function toScreenReaderActions(
  actions: readonly ContextMenuAction[],
): Pick<ViewProps, 'accessibilityActions' | 'onAccessibilityAction'> {
  return {
    accessibilityActions: actions.filter(canBeChosen).map(({ title }) => ({ name: title, label: title })),
    onAccessibilityAction: ({ nativeEvent }) =>
      actions.find(({ title }) => title === nativeEvent.actionName)?.onPress?.(),
  };
}

function MenuItem(action: ContextMenuAction) {
  const { title, icon, style, state, onPress } = action;
  const isDisabled = !canBeChosen(action);
  const color = style === 'destructive' ? 'content.danger' : 'content.primary';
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

/** A small menu that opens beside its child. */
export function ContextMenu({ title, actions, shouldOpenOnLongPress, style, children }: ContextMenuProps) {
  const { open, choose, modalProps } = useMenu();
  const window = useWindowDimensions();
  const bars = useSafeAreaInsets();
  const trigger = useRef<ComponentRef<typeof View>>(null);
  const [anchor, setAnchor] = useState<Anchor>();

  const show = () => {
    if (actions.length === 0) return;
    trigger.current?.measureInWindow((x, y, width, height) => setAnchor({ x, y, width, height }));
    open();
  };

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
          style={[{ position: 'absolute' }, anchor && placeMenu(anchor, window, bars)]}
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

function TapArea({ onPress, children }: { onPress: () => void; children: ContextMenuProps['children'] }) {
  return cloneElement(children, { onPress });
}
