/*
 * Draws options as a radio group whose choice is held by the caller: a press only calls
 * `onChange`, and the mark moves once a new `value` comes in. One comparison by `===` decides the
 * mark, the checked state for screen readers and the meaning of a press, so object values must be
 * the same references as in `options`.
 */
import type { ReactNode } from 'react';
import { View, type StyleProp, type TextStyle, type ViewStyle } from 'react-native';
import { Touchable } from '@/components/kit/buttons/Touchable';
import { Text } from '@/components/kit/text/Text';
import { Radio } from './Radio';

export type RadioOption<Value> = {
  value: Value;
  /** Unique within its list. */
  label: string;
  /**
   * A string is set in small secondary text under the label; another node is drawn as it is.
   */
  legend?: ReactNode;
  /** Only dims the option. Its press is still reported, so that the screen can say why it is unavailable. */
  disabled?: boolean;
  right?: ReactNode;
};

export type RadioListProps<Value> = {
  options: readonly RadioOption<Value>[];
  /**
   * `NoInfer` leaves the type to be inferred from `options`, so a value that doesn't fit them is a
   * type error instead of widening the type.
   */
  value?: NoInfer<Value> | null;
  'aria-label'?: string;
  labelsStyle?: StyleProp<TextStyle>;
  style?: StyleProp<ViewStyle>;
} & (
  | { allowUnselect?: false; onChange?: (value: Value) => void }
  | { allowUnselect: true; onChange?: (value: Value | undefined) => void }
);

/**
 * The props are kept whole because `allowUnselect` and `onChange` belong together in the union:
 * only a check on `props.allowUnselect` lets the compiler accept undefined as an argument.
 */
export function RadioList<Value>(props: RadioListProps<Value>) {
  const { options, value, labelsStyle, style } = props;

  function handlePress(option: RadioOption<Value>) {
    // With `a` chosen, a press on `b` reports `b`. A press on `a` reports undefined if
    // `allowUnselect` is set, and otherwise nothing.
    if (option.value !== value) props.onChange?.(option.value);
    else if (props.allowUnselect) props.onChange?.(undefined);
  }

  return (
    <View role="radiogroup" aria-label={props['aria-label']} className="pb-2xs" style={style}>
      {options.map((option) => (
        <Touchable
          key={option.label}
          role="radio"
          aria-checked={option.value === value}
          onPress={() => handlePress(option)}
          className="focus-ring-outside rounded-xs py-xs"
        >
          <View className="flex-row items-center">
            <Radio active={option.value === value} style={option.disabled && { opacity: 0.55 }} />
            <Text
              color={option.disabled ? 'content.secondary' : 'content.primary'}
              style={[{ flexShrink: 1 }, labelsStyle]}
            >
              {option.label}
            </Text>
            <View className="ml-auto">{option.right}</View>
          </View>
          {!!option.legend && (
            <View className="mt-2xs ml-7">
              {typeof option.legend === 'string' ? (
                <Text size="small" color="content.secondary">
                  {option.legend}
                </Text>
              ) : (
                option.legend
              )}
            </View>
          )}
        </Touchable>
      ))}
    </View>
  );
}
