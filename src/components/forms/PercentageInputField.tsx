/*
 * Lays out a percentage input as a row, with its label before it and an optional note below. A
 * press on the row focuses the input through the inner `input` reference, and the caller's `ref`
 * is given that same handle. While the surrounding form is being sent, `InputPressArea` drops the
 * press.
 */
import { useImperativeHandle, useRef, type ReactNode } from 'react';
import { View } from 'react-native';
import { Text } from '@/components/kit/text/Text';
import { KeyboardAccessoryView } from './accessories/KeyboardAccessoryView';
import { FormFieldDescription } from './FormFieldDescription';
import { InputPressArea } from './InputPressArea';
import { PercentageInput, type PercentageInputProps } from './PercentageInput';
import type { TextInputHandle } from './TextInput';

type Props = PercentageInputProps & { label: string; description?: ReactNode };

/**
 * `ref` is taken out of the props because the row needs the handle for itself as well.
 */
export function PercentageInputField({ label, description, ref, ...props }: Props) {
  const input = useRef<TextInputHandle>(null);
  // React attaches the input's reference before it runs this, which is what the `!` relies on. The
  // empty list is enough as long as the same input stays mounted; an input that is swapped or
  // drawn later would leave the caller with an old handle.
  useImperativeHandle(ref, () => input.current!, []);

  return (
    <InputPressArea
      onPress={() => input.current?.focus()}
      className="gap-xs border-b border-divider-primary bg-background-primary px-xl py-md"
    >
      {({ pressed }) => (
        <>
          <View className="min-h-9 flex-row items-center gap-lg" style={{ opacity: pressed ? 0.6 : 1 }}>
            <Text size="small" fontStyle="medium" color="content.secondary" style={{ flexShrink: 1 }}>
              {label}
            </Text>
            <PercentageInput
              aria-label={label}
              accessoryView={<KeyboardAccessoryView />}
              className="min-w-10 flex-1 text-right"
              {...props}
              ref={input}
            />
          </View>
          <FormFieldDescription description={description} />
        </>
      )}
    </InputPressArea>
  );
}
