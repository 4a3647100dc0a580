/*
 * Draws a pressable row with the current choice, or a placeholder when there is none, and calls
 * `onOpen` to let the user choose. A press and a `focus()` through the ref run the same callback,
 * so a field that focuses its first input opens the choices. When the caller supplies a label, the
 * shown text is handed to screen readers as description and value instead of as the name.
 */
import { useId, useImperativeHandle, type Ref } from 'react';
import { useStableCallback } from '@/lib/hooks/useStableCallback';
import { fieldProps } from '@/platform/inputProps';
import { cn } from '@/theme/classNames';
import { QelDynamicIcon, type QelIconName } from '../QelIcon';
import { QelPressable } from '../QelPressable';
import { QelText } from '../QelText';
import type { FieldInputProps } from './QelFieldControl';

export type ChoiceControlProps = FieldInputProps & {
  /** `focus()` does what a press does. */
  ref?: Ref<{ focus: () => void }>;
  placeholder?: string;
  disabled?: boolean;
  inline?: boolean;
  /**
   * Leaves out the icon at the end, whichever one `icon` names.
   */
  hideChevron?: boolean;
  'aria-label'?: string;
  testID?: string;
};

type Props = ChoiceControlProps & { text?: string; icon: QelIconName; onOpen: () => void };

/**
 * Disabled wins over both other colours. An empty string counts as no value, in step with the `||`
 * that puts the placeholder in its place.
 */
function valueColorClass(disabled: boolean | undefined, hasValue: boolean) {
  if (disabled) return 'text-input-disabled-text';
  return hasValue ? 'text-content-primary' : 'text-content-secondary';
}

/** The face of a select, a picker or a date: the current choice as text, which opens the choices. */
export function ChoiceButton({ ref, text, placeholder, disabled, inline, icon, onOpen, ...props }: Props) {
  const valueId = useId();
  // The check is repeated here because `focus()` does not go through the pressable, whose own
  // `disabled` stops presses only.
  const open = useStableCallback(() => {
    if (!disabled) onOpen();
  });
  useImperativeHandle(ref, () => ({ focus: open }), [open]);
  const isLabelled = Boolean(props['aria-labelledby'] ?? props['aria-label']);

  return (
    <QelPressable
      {...fieldProps}
      role="button"
      disabled={disabled}
      onPress={open}
      aria-label={props['aria-label']}
      aria-labelledby={props['aria-labelledby']}
      // A label replaces the button's own text as its name, so the choice is read as its description.
      aria-describedby={[isLabelled && valueId, props['aria-describedby']].filter(Boolean).join(' ') || undefined}
      accessibilityValue={isLabelled ? { text } : undefined}
      className={cn('min-h-6 flex-row items-center gap-xs', !disabled && 'active:opacity-70', props.className)}
      testID={props.testID}
    >
      <QelText
        id={valueId}
        numberOfLines={1}
        className={cn('min-w-0 flex-1', inline ? 'text-right' : 'text-left', valueColorClass(disabled, Boolean(text)))}
      >
        {text || placeholder}
      </QelText>
      {!props.hideChevron && (
        <QelDynamicIcon name={icon} color={disabled ? 'input.disabledText' : 'content.secondary'} />
      )}
    </QelPressable>
  );
}
