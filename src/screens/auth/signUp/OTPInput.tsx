import { useEffect, useImperativeHandle, useRef, useState, type Ref } from 'react';
import { TextInput, View } from 'react-native';
import { useIsHeld } from '@/components/forms/FormHold';
import type { TextInputHandle } from '@/components/forms/TextInput';
import { QelText } from '@/components/qel/QelText';
import { isAndroid, isIOS } from '@/platform/device';
import { onKeyboardVisibilityChange } from '@/platform/keyboard';
import { cn } from '@/theme/classNames';

export type OTPInputHandle = { focus: () => void };

interface Props {
  ref?: Ref<OTPInputHandle>;
  length?: number;
  onChange: (code: string) => void;
  onSubmit?: () => void;
}

/** A cell for each digit, under one unseen input that typing, pasting and the system's autofill all reach. */
export function OTPInput({ ref, length = 6, onChange, onSubmit }: Props) {
  const input = useRef<TextInputHandle>(null);
  const [code, setCode] = useState('');
  const [isFocused, setIsFocused] = useState(false);
  const isHeld = useIsHeld();
  const activeIndex = isFocused ? Math.min(code.length, length - 1) : undefined;

  useImperativeHandle(ref, () => ({ focus: () => input.current?.focus() }));

  // On Android an input keeps the focus when the keyboard is put away, and a press would then not bring it back.
  useEffect(() => {
    if (isAndroid) return onKeyboardVisibilityChange((isVisible) => !isVisible && input.current?.blur());
  }, []);

  // Cut here: `maxLength` would cut a pasted "123 456" before its blank is dropped.
  function handleChangeText(text: string) {
    const typed = text.replace(/\D/g, '');
    // A whole code that comes after other digits, such as those of a refused one, takes their place.
    const start = typed.length >= code.length + length ? code.length : 0;
    const digits = typed.slice(start, start + length);
    setCode(digits);
    onChange(digits);
  }

  return (
    <View>
      <View aria-hidden className="flex-row justify-center gap-xs">
        {Array.from({ length }, (_, index) => (
          <View
            key={index}
            className={cn(
              'h-14 max-w-14 flex-1 items-center justify-center rounded-lg bg-background-primary',
              index === activeIndex ? 'border-2 border-input-focus-border' : 'border border-input-default-border',
            )}
          >
            <QelText size="xl" weight="bold" className="tabular-nums">
              {code[index]}
            </QelText>
          </View>
        ))}
      </View>
      <TextInput
        ref={input}
        aria-label="Verification code input"
        value={code}
        editable={!isHeld}
        selection={isIOS ? { start: code.length, end: code.length } : undefined}
        keyboardType="number-pad"
        textContentType="oneTimeCode"
        autoComplete="one-time-code"
        autoCorrect={false}
        caretHidden
        selectTextOnFocus={code.length === length}
        onChangeText={handleChangeText}
        onFocus={() => setIsFocused(true)}
        onBlur={() => setIsFocused(false)}
        onSubmitEditing={onSubmit}
        // iOS passes no touches to a view that is wholly transparent.
        className="absolute inset-0 text-base text-transparent opacity-0 ios:opacity-[0.02]"
      />
    </View>
  );
}
