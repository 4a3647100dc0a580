import { useState, type ComponentRef, type ReactNode, type Ref } from 'react';
import {
  InputAccessoryView,
  TextInput as NativeTextInput,
  Pressable,
  StyleSheet,
  type TextInputProps as NativeTextInputProps,
  type StyleProp,
  type TextStyle,
  type ViewStyle,
} from 'react-native';
import { formatMoney } from '@/lib/privacy/formatCurrency';
import { getCoverId } from '@/navigation/layer/overlays';
import { isAndroid, isIOS } from '@/platform/device';
import { selectOnFocus } from '@/platform/selectOnFocus';
import { cn } from '@/theme/classNames';
import { LINE_HEIGHT_MULTIPLIER, MAX_FONT_SIZE_MULTIPLIER, sizes } from '@/theme/typography';
import { useTheme } from '@/theme/useTheme';
import { formatMoney as formatUnmaskedMoney } from '@common/lib/money';
import { useIsHeld } from './FormHold';
import { MAX_DIGITS } from './numberMask';

const ACCESSORY_ID_PREFIX = 'INPUT_ACCESSORY_VIEW_ID_';
const TRIMMED_CONTENT_TYPES: readonly NativeTextInputProps['textContentType'][] = ['emailAddress'];
const MULTILINE_MIN_HEIGHT = 150;

export type TextInputHandle = ComponentRef<typeof NativeTextInput>;

export type TextInputBaseProps = Omit<NativeTextInputProps, 'value' | 'onChange' | 'onChangeText'> & {
  ref?: Ref<TextInputHandle>;
  /** 150 by default for several lines; 0 sets none. */
  minHeight?: number;
  multilineStyleFix?: boolean;
  /** A bar above the keyboard, on iOS. */
  accessoryView?: ReactNode;
  /** Tells apart the accessories of one screen. */
  accessoryViewIdSuffix?: string;
  accessoryContainerStyle?: StyleProp<ViewStyle>;
};

export type TextInputProps = TextInputBaseProps & {
  /** A number is shown as whole dollars. */
  value?: string | number;
  isMoneyInput?: false;
  onChangeText?: (text: string) => void;
};

type MoneyInputProps = TextInputBaseProps & {
  value?: string | number;
  isMoneyInput: true;
  onChangeText?: (dollars: number) => void;
};

function getMultilineStyle(style: TextInputBaseProps['style']): TextStyle {
  const fontSize = StyleSheet.flatten(style)?.fontSize ?? sizes.base;
  return { paddingTop: 0, marginTop: -4, lineHeight: fontSize * LINE_HEIGHT_MULTIPLIER };
}

export function TextInput(props: TextInputProps | MoneyInputProps) {
  const {
    value,
    isMoneyInput,
    onChangeText,
    multiline,
    minHeight = multiline ? MULTILINE_MIN_HEIGHT : 0,
    multilineStyleFix = true,
    accessoryView,
    accessoryViewIdSuffix = '',
    accessoryContainerStyle,
    className,
    style,
    selectTextOnFocus,
    onFocus,
    ...inputProps
  } = props;
  const { color } = useTheme().variables;
  const isHeld = useIsHeld();
  const accessoryId = isIOS && accessoryView ? ACCESSORY_ID_PREFIX + accessoryViewIdSuffix : undefined;

  // The privacy mask holds no digits, so each keystroke on it would start the amount afresh.
  const [typing, setTyping] = useState<{ point: '' | '.' }>();
  const format = typing ? formatUnmaskedMoney : formatMoney;

  function handleChangeText(text: string) {
    if (isMoneyInput) {
      // The point stays, so that the cents typed behind it don't count as dollars.
      const [dollars = '', cents] = text.split('.');
      setTyping({ point: cents === undefined ? '' : '.' });
      onChangeText?.(Number(dollars.replace(/\D/g, '').slice(0, MAX_DIGITS)));
    } else {
      onChangeText?.(TRIMMED_CONTENT_TYPES.includes(props.textContentType) ? text.trim() : text);
    }
  }

  return (
    <>
      <NativeTextInput
        placeholderTextColor={color.content.secondary}
        maxFontSizeMultiplier={MAX_FONT_SIZE_MULTIPLIER}
        inputAccessoryViewID={accessoryId}
        {...inputProps}
        {...selectOnFocus({ selectTextOnFocus, onFocus })}
        editable={!isHeld && inputProps.editable}
        value={typeof value === 'number' ? format(value, { decimalCount: 0 }) + (typing?.point ?? '') : value}
        onChangeText={handleChangeText}
        onBlur={(event) => {
          // The lock took the focus, and gives it back. Whoever was typing hasn't left the field, which may save itself then.
          if (getCoverId()) return;
          setTyping(undefined);
          props.onBlur?.(event);
        }}
        keyboardType={isMoneyInput ? 'number-pad' : props.keyboardType}
        multiline={multiline}
        className={cn('font-primary-book text-base text-content-primary', className)}
        style={[
          // In place of the system's own. As a class it would win over a `paddingVertical` in the caller's style.
          isAndroid && { padding: 0 },
          style,
          // With a line height, iOS sets a single line of text below the middle of its box.
          isIOS && { lineHeight: undefined },
          minHeight > 0 && { minHeight },
          multiline && multilineStyleFix && getMultilineStyle(style),
        ]}
      />
      {accessoryId && (
        <InputAccessoryView nativeID={accessoryId} style={accessoryContainerStyle}>
          {/* Swallows presses, which would otherwise reach the row around the input. */}
          <Pressable accessible={false} className="flex-1 flex-row items-center bg-background-primary shadow-upcast">
            {accessoryView}
          </Pressable>
        </InputAccessoryView>
      )}
    </>
  );
}
