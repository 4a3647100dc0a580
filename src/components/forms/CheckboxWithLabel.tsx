/*
 * A pressable line with a checkbox mark and its label. It keeps no state, so the mark changes only
 * when the caller passes a new value.
 */
import type { ReactNode } from 'react';
import type { StyleProp, TextStyle, ViewStyle } from 'react-native';
import { Touchable } from '@/components/kit/buttons/Touchable';
import { Text } from '@/components/kit/text/Text';
import { Checkbox } from './Checkbox';

type Props = {
  /**
   * A string gets the label's styling; an element is drawn as it is, so `labelStyle` and the
   * disabled colour don't reach it.
   */
  text: ReactNode;
  value?: boolean;
  indeterminate?: boolean;
  onChange?: (value: boolean) => void;
  disabled?: boolean;
  style?: StyleProp<ViewStyle>;
  labelStyle?: StyleProp<TextStyle>;
};

/**
 * A press reports the opposite of `value` and ignores `indeterminate`: a mixed box with value
 * false reports true, and stays mixed until the caller drops the flag.
 */
export function CheckboxWithLabel({
  text,
  value = false,
  indeterminate,
  onChange,
  disabled,
  style,
  labelStyle,
}: Props) {
  return (
    <Touchable
      role="checkbox"
      aria-checked={indeterminate ? 'mixed' : value}
      disabled={disabled}
      onPress={() => onChange?.(!value)}
      className="focus-ring-outside flex-row items-center rounded-xs"
      style={style}
    >
      <Checkbox checked={value} indeterminate={indeterminate} disabled={disabled} />
      {typeof text === 'string' ? (
        <Text
          size="small"
          fontStyle="medium"
          color={disabled ? 'content.secondary' : 'content.primary'}
          className="ml-sm shrink"
          style={labelStyle}
        >
          {text}
        </Text>
      ) : (
        text
      )}
    </Touchable>
  );
}
