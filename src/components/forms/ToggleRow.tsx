/*
 * Draws a pressable row with an optional icon, a title and a checkbox, radio or switch on either
 * side. The whole row is the control: it takes the press and carries the role and the checked
 * state, while the toggle is only a picture of `isChecked`. The state belongs to the caller, which
 * has to change `isChecked` in answer to `onPress`.
 */
import type { ReactNode } from 'react';
import { View, type StyleProp, type TextStyle, type ViewStyle } from 'react-native';
import { Touchable } from '@/components/kit/buttons/Touchable';
import { SwitchTrack } from '@/components/kit/inputs/Switch';
import { Text } from '@/components/kit/text/Text';
import { cn } from '@/theme/classNames';
import { Checkbox } from './Checkbox';
import { Radio } from './Radio';

export type ToggleRowProps = {
  title?: ReactNode;
  titleStyle?: StyleProp<TextStyle>;
  /** An element, or an emoji. */
  icon?: ReactNode;
  isChecked?: boolean;
  onPress?: () => void;
  /**
   * Also the role of the row, so screen readers announce the kind of toggle that is drawn.
   */
  toggleComponent?: 'checkbox' | 'radio' | 'switch';
  togglePosition?: 'left' | 'right';
  /**
   * Stands before a toggle on the right; with the toggle on the left, it ends the row.
   */
  right?: ReactNode;
  showBottomBorder?: boolean;
  disabled?: boolean;
  useMinimumArea?: boolean;
  style?: StyleProp<ViewStyle>;
};

/**
 * Used for titles that are strings. Its `flex: 1` takes the free width and so pushes what follows
 * to the far edge; a title given as an element has to do that itself, and gets no `titleStyle`.
 */
function ToggleRowTitle({ children, style }: { children?: ReactNode; style?: StyleProp<TextStyle> }) {
  return (
    <Text lines={2} style={[{ flex: 1, marginRight: 16 }, style]}>
      {children}
    </Text>
  );
}

export function ToggleRow({
  title,
  titleStyle,
  icon,
  isChecked = false,
  toggleComponent = 'radio',
  togglePosition = 'right',
  right,
  showBottomBorder = true,
  useMinimumArea = true,
  ...props
}: ToggleRowProps) {
  // All three elements are created, but only the chosen one is rendered. None gets a press
  // handler, as the row around it has that.
  const toggle = {
    checkbox: <Checkbox checked={isChecked} />,
    radio: <Radio active={isChecked} style={{ marginRight: 0 }} />,
    switch: <SwitchTrack value={isChecked} />,
  }[toggleComponent];

  // The rest props are spread first, so that the role and the checked state set after them stand.
  // When disabled, only the inner view fades to half, and the divider on the outer one keeps its
  // strength.
  return (
    <Touchable
      {...props}
      role={toggleComponent}
      aria-checked={isChecked}
      useMinimumArea={useMinimumArea}
      className={cn(
        'flex-row items-center p-default',
        showBottomBorder && 'border-b border-divider-primary',
        !props.disabled && 'web:hover:bg-background-primary-hover',
      )}
    >
      <View className={cn('flex-1 flex-row items-center', props.disabled && 'opacity-50')}>
        {togglePosition === 'left' && <View className="mr-default">{toggle}</View>}
        {!!icon && (
          <View aria-hidden className="-my-2xs mr-sm size-8 items-center justify-center">
            {typeof icon === 'string' ? <Text>{icon}</Text> : icon}
          </View>
        )}
        {typeof title === 'string' ? <ToggleRowTitle style={titleStyle}>{title}</ToggleRowTitle> : title}
        {!!right && <View className="mr-default items-center justify-center">{right}</View>}
        {togglePosition === 'right' && toggle}
      </View>
    </Touchable>
  );
}

/** The side of the icon box, for rows that line up with these. */
ToggleRow.IconSize = 32;
