import { createContext, isValidElement, use, type ReactNode } from 'react';
import type { StyleProp, ViewStyle } from 'react-native';
import { cn, tv } from '@/theme/classNames';
import { QelView } from './QelView';
import { makeGetPosition, type SegmentPosition } from './compound/segmentPosition';
import { flattenFragments } from './compound/slots';
import { toggleValue } from './compound/toggleValue';
import { useControllableState } from './compound/useControllableState';

/** Joins a button to its neighbours: the inner corners are square and neighbours share one border. */
const segment = tv({
  variants: {
    orientation: { horizontal: '', vertical: '' },
    position: { first: '', middle: 'rounded-none', last: '', only: '' },
  },
  compoundVariants: [
    { orientation: 'horizontal', position: 'first', class: 'rounded-r-none' },
    { orientation: 'horizontal', position: 'last', class: 'rounded-l-none' },
    { orientation: 'horizontal', position: ['middle', 'last'], class: '-ml-px' },
    { orientation: 'vertical', position: 'first', class: 'rounded-b-none' },
    { orientation: 'vertical', position: 'last', class: 'rounded-t-none' },
    { orientation: 'vertical', position: ['middle', 'last'], class: '-mt-px' },
  ],
});

type GroupLook = {
  variant?: 'default' | 'subtle';
  size?: 'xs' | 'sm' | 'md' | 'lg';
  rounded?: 'default' | 'pill';
  orientation?: 'horizontal' | 'vertical';
  disabled?: boolean;
};

type Group = GroupLook & {
  selection: string[];
  toggle: (value: string) => void;
  /** The place of the reading button, in an attached group. */
  position?: SegmentPosition;
};

const GroupContext = createContext<Group | null>(null);

export type QelToggleButtonGroupProps = GroupLook & {
  /** The values of the pressed buttons. */
  value?: string[];
  defaultValue?: string[];
  onValueChange?: (value: string[]) => void;
  multiple?: boolean;
  attached?: boolean;
  accessibilityLabel?: string;
  className?: string;
  style?: StyleProp<ViewStyle>;
  testID?: string;
  children?: ReactNode;
};

/** Toggle buttons that work as one control. */
export function QelToggleButtonGroup({
  value,
  defaultValue = [],
  onValueChange,
  multiple = false,
  attached = false,
  orientation = 'horizontal',
  accessibilityLabel,
  className,
  style,
  testID,
  children,
  ...look
}: QelToggleButtonGroupProps) {
  const [selection, setSelection] = useControllableState(value, defaultValue, onValueChange);
  const toggle = (pressed: string) => setSelection(toggleValue(selection, pressed, multiple));
  const buttons = flattenFragments(children).filter(isValidElement);
  const getPosition = makeGetPosition(buttons.length);

  return (
    <QelView
      role="group"
      aria-label={accessibilityLabel}
      className={cn('self-start', orientation === 'horizontal' && 'flex-row', !attached && 'gap-xs', className)}
      style={style}
      testID={testID}
    >
      {buttons.map((button, index) => (
        <GroupContext
          key={button.key}
          value={{ ...look, orientation, selection, toggle, position: attached ? getPosition(index) : undefined }}
        >
          {button}
        </GroupContext>
      ))}
    </QelView>
  );
}

export type ToggleStateProps = {
  pressed?: boolean;
  defaultPressed?: boolean;
  onPressedChange?: (pressed: boolean) => void;
  /** The button's key inside a group, whose selection then decides whether it is pressed. */
  value?: string;
  disabled?: boolean | null;
};

/** The state of a toggle button, alone or inside a group. */
export function useToggleButtonState({ pressed, defaultPressed, onPressedChange, value, disabled }: ToggleStateProps) {
  const group = use(GroupContext);
  const [isOn, setIsOn] = useControllableState(pressed, defaultPressed ?? false, onPressedChange);
  const isMember = group !== null && value !== undefined;
  const selected = isMember ? group.selection.includes(value) : isOn;

  return {
    group,
    selected,
    disabled: Boolean(disabled || group?.disabled),
    onPress: () => (isMember ? group.toggle(value) : setIsOn(!isOn)),
    // The pressed button lies on top, so that its stronger border shows on all four sides.
    segmentClassName:
      group?.position &&
      group.variant !== 'subtle' &&
      cn(segment({ orientation: group.orientation, position: group.position }), selected ? 'z-1' : 'shadow-none'),
  };
}
