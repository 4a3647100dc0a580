/*
 * Draws the editable part of a text or currency row, with isCurrency choosing between the two
 * inputs. Both share one class name, in which the caller's className comes last. The currency
 * branch reports through CurrencyInput's onChange and the text branch through onChangeText, so the
 * parent holds the value and hands it back in.
 */
import type { Ref } from 'react';
import type { StyleProp, TextStyle } from 'react-native';
import { isWeb } from '@/platform/device';
import { cn } from '@/theme/classNames';
import { CurrencyInput } from '../CurrencyInput';
import { TextInput, type TextInputHandle } from '../TextInput';
import { toText } from './RowValue';
import type { RowInputProps } from './types';

const NO_BREAK_SPACE = '\u00a0';

type Props = RowInputProps & {
  ref: Ref<TextInputHandle>;
  isCurrency: boolean;
  value: unknown;
  align: 'left' | 'right';
  disabled?: boolean;
  style: StyleProp<TextStyle>;
  onChange: (value: string | number | null) => void;
  onFocus: () => void;
  onBlur: () => void;
};

/** The text or currency input of a row. */
export function RowInput({ isCurrency, value, align, disabled, onChange, ...props }: Props) {
  // TextInput gets textProps, without the four props that belong to currency. CurrencyInput gets
  // them through props.
  const { allowCents, allowNegativeValues, allowNullableValues, prefix, ...textProps } = props;
  const className = cn(
    'min-w-0 flex-1 p-0',
    align === 'right' ? 'text-right' : 'text-left',
    disabled && 'text-content-secondary',
    props.className,
  );

  if (isCurrency) {
    // Empty values must become null first, because Number(null) and Number('') are both 0. So
    // undefined gives null, while 0 gives '0' and stays 0.
    const amount = toText(value) === '' ? null : Number(value);
    return <CurrencyInput {...props} value={amount} onChange={onChange} editable={!disabled} className={className} />;
  }

  // A phone's right-aligned input doesn't show a space at the end of its text, but does show a no-break space.
  const showsNoBreakSpace = !isWeb && !props.multiline && !props.secureTextEntry;
  return (
    <TextInput
      numberOfLines={props.multiline ? undefined : 1}
      textAlignVertical={props.multiline ? 'top' : undefined}
      scrollEnabled={false}
      {...textProps}
      value={showsNoBreakSpace ? toText(value).replace(' ', NO_BREAK_SPACE) : toText(value)}
      onChangeText={(text) => onChange(showsNoBreakSpace ? text.replaceAll(NO_BREAK_SPACE, ' ') : text)}
      className={className}
    />
  );
}
