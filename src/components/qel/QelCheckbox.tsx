/*
 * Draws a checkbox that can be checked, unchecked or mixed. The root folds `checked` and
 * `indeterminate` into one `state`, derives the slot classes from it and passes both to the
 * indicator and the label through context. A press goes the other way, through `toggle` into the
 * controllable state, to which the root hands `onCheckedChange`.
 */
import type { ComponentProps, ReactNode } from 'react';
import { tv } from '@/theme/classNames';
import { createPartContext } from './compound/createPartContext';
import { QelCheckIcon } from './QelIcon';
import { QelPressable } from './QelPressable';
import { QelText } from './QelText';
import { QelView } from './QelView';
import { useControllableState } from './compound/useControllableState';

/**
 * `marked` covers checked and mixed alike: both get the brand fill and differ only in the mark
 * inside. The fade on press belongs to the enabled state alone.
 */
const checkbox = tv({
  slots: {
    root: 'flex-row items-center gap-xs',
    box: 'shrink-0 items-center justify-center border',
    label: 'shrink',
  },
  variants: {
    size: {
      sm: { box: 'size-4 rounded-[4px]', label: 'text-sm' },
      md: { box: 'size-5 rounded-[6px]', label: 'text-base' },
    },
    marked: {
      true: { box: 'border-transparent bg-background-brand' },
      false: { box: 'border-content-secondary bg-background-primary' },
    },
    disabled: { true: { root: 'opacity-50' }, false: { root: 'active:opacity-70' } },
  },
});

type Size = 'sm' | 'md';

const [CheckboxContext, useCheckbox] = createPartContext<{
  slots: ReturnType<typeof checkbox>;
  size: Size;
  state: boolean | 'mixed';
}>('QelCheckbox parts must be used inside <QelCheckbox>');

/**
 * `onPress` is left out because the root spreads the remaining props last, where a caller's
 * handler would replace `toggle`.
 */
export type QelCheckboxProps = Omit<ComponentProps<typeof QelPressable>, 'children' | 'onPress'> & {
  label?: string;
  size?: Size;
  checked?: boolean;
  defaultChecked?: boolean;
  indeterminate?: boolean;
  onCheckedChange?: (checked: boolean) => void;
  /** `Indicator` and `Label` parts, in place of `label`. */
  children?: ReactNode;
};

function QelCheckboxIndicator({ className }: { className?: string }) {
  const { slots, size, state } = useCheckbox();
  // The comparisons are strict because `'mixed'` is truthy: a plain `state &&` would draw the tick
  // as well as the bar.
  return (
    <QelView className={slots.box({ className })}>
      {state === 'mixed' && <QelView className="h-0.5 w-1/2 rounded-full bg-content-white" />}
      {state === true && <QelCheckIcon size={size === 'sm' ? 'xs' : 'sm'} color="content.white" />}
    </QelView>
  );
}

function QelCheckboxLabel({ className, ...props }: ComponentProps<typeof QelText>) {
  return <QelText className={useCheckbox().slots.label({ className })} {...props} />;
}

function QelCheckboxRoot({
  label,
  size = 'md',
  checked,
  defaultChecked = false,
  indeterminate,
  onCheckedChange,
  disabled,
  className,
  children,
  ...props
}: QelCheckboxProps) {
  const [isChecked, setIsChecked] = useControllableState(checked, defaultChecked, onCheckedChange);
  // `indeterminate` outranks the checked value. The result is also a valid `aria-checked` value,
  // so it goes to the pressable unchanged.
  const state = indeterminate ? 'mixed' : isChecked;
  const slots = checkbox({ size, marked: state !== false, disabled: Boolean(disabled) });
  // Unchecked and mixed both become checked, and checked becomes unchecked. The press cannot clear
  // `indeterminate`, which is the parent's prop, so the box stays mixed until the parent drops it.
  const toggle = () => setIsChecked(state !== true);

  return (
    <CheckboxContext value={{ slots, size, state }}>
      <QelPressable
        useMinimumArea
        role="checkbox"
        aria-checked={state}
        disabled={disabled}
        onPress={toggle}
        className={slots.root({ className })}
        {...props}
      >
        {children ?? (
          <>
            <QelCheckboxIndicator />
            {label ? <QelCheckboxLabel>{label}</QelCheckboxLabel> : null}
          </>
        )}
      </QelPressable>
    </CheckboxContext>
  );
}

export const QelCheckbox = Object.assign(QelCheckboxRoot, {
  Root: QelCheckboxRoot,
  Indicator: QelCheckboxIndicator,
  Label: QelCheckboxLabel,
});
