/*
 * Lays out a label, an input, a trailing slot and the lines of description and error as one field.
 * The root holds the shared state and hands it to the parts by context: style slots, ids, flags
 * and a way to focus the input. The short form turns plain props into those parts and places them
 * by layout, and the same parts are exposed for composing by hand.
 */
import { useId, useRef, useState, type ComponentProps, type ReactNode } from 'react';
import { FieldContext, fieldVariants, type Focusable } from './field/fieldContext';
import { QelFieldDescription, QelFieldError, QelFieldLabel, type FieldInfo } from './field/fieldTexts';
import { QelFieldControl, QelFieldTrailing } from './field/QelFieldControl';
import { QelView } from './QelView';
import { flattenFragments, isPart } from './compound/slots';

type RootProps = ComponentProps<typeof QelView> & {
  disabled?: boolean;
  optional?: boolean;
  invalid?: boolean;
  /** Label and input share one row, without a box. */
  inline?: boolean;
  unlabeled?: boolean;
  /** Replaces the inputs' focus as the reason for the focus border; pickers give their open state. */
  active?: boolean;
};

/**
 * `unlabeled` is left out because the short form works it out from the label.
 */
export type QelFieldProps = Omit<RootProps, 'unlabeled'> & {
  label?: ReactNode;
  info?: FieldInfo | null;
  description?: ReactNode;
  error?: ReactNode;
  trailing?: ReactNode;
};

function QelFieldRoot({
  disabled = false,
  optional = false,
  invalid = false,
  inline = false,
  unlabeled = false,
  active,
  className,
  children,
  ...props
}: RootProps) {
  // A fresh id per field keeps the ids of the label and lines distinct when several fields share a
  // screen.
  const id = useId();
  const controlRef = useRef<Focusable>(null);
  const [isFocused, setIsFocused] = useState(false);
  const slots = fieldVariants({ disabled, invalid, inline, unlabeled });
  // Fragments are opened first, because the short form wraps its description and error in one and
  // they would not be found otherwise.
  const parts = flattenFragments(children);

  return (
    <FieldContext
      value={{
        slots,
        optional,
        invalid,
        disabled,
        inline,
        labelId: `${id}-label`,
        descriptionId: `${id}-description`,
        errorId: `${id}-error`,
        hasDescription: parts.some((part) => isPart(part, QelFieldDescription)),
        hasError: parts.some((part) => isPart(part, QelFieldError)),
        controlRef,
        // Does nothing while the field is disabled, when no control is mounted, or when the
        // control has no `focus`.
        focusControl: () => {
          if (!disabled) controlRef.current?.focus?.();
        },
        active: active ?? isFocused,
        setActive: setIsFocused,
      }}
    >
      <QelView className={slots.root({ className })} {...props}>
        {children}
      </QelView>
    </FieldContext>
  );
}

/**
 * An error makes the field invalid by itself, but an explicit `invalid` wins over it.
 */
function QelFieldComposite({
  label,
  info,
  description,
  error,
  invalid = Boolean(error),
  inline = false,
  trailing,
  children,
  ...props
}: QelFieldProps) {
  // Built once and placed by layout: inside the control when inline, below it when stacked.
  // `false` counts as no error, so a condition can be passed directly.
  const details = (
    <>
      {description != null && <QelFieldDescription>{description}</QelFieldDescription>}
      {error != null && error !== false && <QelFieldError>{error}</QelFieldError>}
    </>
  );

  return (
    <QelFieldRoot invalid={invalid} inline={inline} unlabeled={!inline && label == null} {...props}>
      <QelFieldControl>
        {label != null && <QelFieldLabel info={info}>{label}</QelFieldLabel>}
        {inline && details}
        {children}
        {trailing ? <QelFieldTrailing>{trailing}</QelFieldTrailing> : null}
      </QelFieldControl>
      {!inline && details}
    </QelFieldRoot>
  );
}

/** The chrome around one input: label, box, description and error. */
export const QelField = Object.assign(QelFieldComposite, {
  Root: QelFieldRoot,
  Control: QelFieldControl,
  Label: QelFieldLabel,
  Trailing: QelFieldTrailing,
  Description: QelFieldDescription,
  Error: QelFieldError,
});
