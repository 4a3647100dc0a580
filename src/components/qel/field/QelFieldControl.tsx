/*
 * Lays out a field's label, inputs and trailing content, and wires them to the state shared
 * through the field context. The children are flattened and sorted into known parts and the rest;
 * each element in the rest is cloned with accessibility props, colours and focus handlers. Those
 * handlers set the shared active flag, which brings up the focus border. The first such element
 * also receives the field's ref.
 */
import { cloneElement, isValidElement, type ReactElement, type ReactNode, type Ref } from 'react';
import { Pressable, type TextInputProps } from 'react-native';
import Animated from 'react-native-reanimated';
import { keepFocusProps } from '@/platform/inputProps';
import { cn } from '@/theme/classNames';
import { useCSSColorVariable } from '@/theme/useCSSColorVariable';
import { mergeRefs } from '../compound/mergeRefs';
import { QelView } from '../QelView';
import { flattenFragments, isPart } from '../compound/slots';
import { useFieldStylesContext, type Focusable } from './fieldContext';
import { QelFieldDescription, QelFieldError, QelFieldLabel } from './fieldTexts';

const BORDER_ANIMATION_MS = 200;

/** What a field hands to each of its inputs; an input takes what it has a use for. */
export type FieldInputProps = Pick<
  TextInputProps,
  'className' | 'onFocus' | 'onBlur' | 'aria-labelledby' | 'aria-disabled'
> & {
  'aria-describedby'?: string;
  'aria-required'?: boolean;
  'aria-invalid'?: boolean;
};

/**
 * The clone step relies on this shape: whatever element is placed among the inputs should accept
 * text input props, even if it uses just some of them.
 */
type InputElement = ReactElement<TextInputProps & FieldInputProps & { ref?: Ref<Focusable> }>;

/** Marks what the control draws at its end, such as an icon. */
export function QelFieldTrailing({ children }: { children?: ReactNode }) {
  const { disabled } = useFieldStylesContext();
  return <QelView className={cn('shrink-0 items-center justify-center', disabled && 'opacity-50')}>{children}</QelView>;
}

/**
 * Two borders lie on top of each other. The resting one stays put while the coloured one fades in
 * over it, so a change of state never leaves the box without an outline. Disabled hides the
 * coloured border even when the field is invalid.
 */
function ControlBorders({ focused, invalid, disabled }: Record<'focused' | 'invalid' | 'disabled', boolean>) {
  // Invalid goes before focus: an invalid input that has focus keeps the error colour.
  const borderColor = useCSSColorVariable(invalid ? 'input.errorBorder' : 'input.focusBorder');
  const border = 'pointer-events-none absolute inset-0 rounded-sm border';

  return (
    <>
      <QelView className={cn(border, disabled ? 'border-input-disabled-border' : 'border-input-default-border')} />
      <Animated.View
        className={border}
        style={{
          borderColor,
          opacity: !disabled && (focused || invalid) ? 1 : 0,
          transitionProperty: ['opacity', 'borderColor'],
          transitionDuration: BORDER_ANIMATION_MS,
        }}
      />
    </>
  );
}

/** The box around a field's label and inputs. It ties them together for screen readers and follows their focus. */
export function QelFieldControl({ children, className }: { children?: ReactNode; className?: string }) {
  const { slots, inline, disabled, invalid, ...field } = useFieldStylesContext();
  const caretColor = useCSSColorVariable('background.brand');

  // Parts are matched by their element type, so fragments have to be opened first. A part wrapped
  // in another component is not recognised and ends up among the inputs.
  const all = flattenFragments(children);
  const labels = all.filter((child) => isPart(child, QelFieldLabel));
  const trailing = all.filter((child) => isPart(child, QelFieldTrailing));
  const descriptions = all.filter((child) => isPart(child, QelFieldDescription));
  const errors = all.filter((child) => isPart(child, QelFieldError));
  // Holds the very same element objects as `all`, so the filter below can compare by identity and
  // keep the remaining children in their order.
  const parts = new Set<ReactNode>([...labels, ...trailing, ...descriptions, ...errors]);
  const others = all.filter((child) => !parts.has(child));
  // Text and other plain nodes are skipped; the first element counts, whatever its type.
  const firstInput = others.find(isValidElement);

  const labelText = labels[0]?.props.children;
  // A description or error may sit in the field's root or among these children, and uses the same
  // id in both places. With a description in the root and an error here, the inputs get both ids,
  // description first.
  const describedBy = [
    (field.hasDescription || descriptions.length > 0) && field.descriptionId,
    (field.hasError || errors.length > 0) && field.errorId,
  ].filter(Boolean);

  // Conditions guard whole keys, not values: in `cloneElement` a key set to undefined would still
  // replace what the input brought along. The input's own `aria-label` is preferred to the label's
  // text, and its ref is merged with the field's so that both are filled.
  const decorate = (input: InputElement) =>
    cloneElement(input, {
      ...(labels.length > 0 && { 'aria-labelledby': field.labelId }),
      // iOS knows no "labelled by".
      ...(typeof labelText === 'string' && { 'aria-label': input.props['aria-label'] ?? labelText }),
      ...(describedBy.length > 0 && { 'aria-describedby': describedBy.join(' ') }),
      ...(!field.optional && { 'aria-required': true }),
      ...(invalid && { 'aria-invalid': true }),
      ...(disabled && { 'aria-disabled': true, editable: false }),
      ...(input === firstInput && { ref: mergeRefs(field.controlRef, input.props.ref) }),
      className: cn(input.props.className, 'text-base android:leading-6', inline && 'text-right'),
      selectionColor: caretColor,
      cursorColor: caretColor,
      // Cloning replaces the input's own handler, so it is called from here, after the shared flag
      // is set.
      onFocus: (event) => {
        field.setActive(true);
        input.props.onFocus?.(event);
      },
      onBlur: (event) => {
        field.setActive(false);
        input.props.onBlur?.(event);
      },
    });
  const inputs = others.map((child) => (isValidElement<InputElement['props']>(child) ? decorate(child) : child));

  // The whole box reacts to presses, but is not itself accessible, because an accessible parent
  // would hide the inputs in it from screen readers. Inline, the label stands beside the inputs
  // and no borders are drawn; otherwise it stands above them inside the border.
  return (
    <Pressable
      accessible={false}
      tabIndex={-1}
      onPress={field.focusControl}
      className={slots.control({ className: cn(!inline && 'field-box', className) })}
      {...keepFocusProps}
    >
      {!inline && <ControlBorders focused={field.active} invalid={invalid} disabled={disabled} />}
      <QelView className={slots.row()}>
        {inline && labels}
        <QelView className={slots.inputs()}>
          {!inline && labels}
          {inputs}
        </QelView>
        {trailing}
      </QelView>
      {inline && descriptions}
      {inline && errors}
    </Pressable>
  );
}
