import { useEffect, useEffectEvent, useRef } from 'react';
import type { FormHandle } from '@/components/forms/Form';
import type { FormValues } from '@/components/forms/FormContext';
import type { TextInputHandle } from '@/components/forms/TextInput';
import { useNavigationContextSafe } from './NavigationContext';

/** Runs once, when the screen has come into view: a keyboard that rises during the transition makes it stutter. */
export function useFocusOnAppear(callback: () => void) {
  const hasAppeared = useNavigationContextSafe()?.hasAppeared ?? true;
  const hasRun = useRef(false);
  const run = useEffectEvent(callback);

  useEffect(() => {
    if (!hasAppeared || hasRun.current) return;
    hasRun.current = true;
    run();
  }, [hasAppeared]);
}

/** Gives the `ref` for the input that takes the focus. */
export function useInputFocusOnAppear<Input extends { focus: () => void } = TextInputHandle>() {
  const input = useRef<Input>(null);
  useFocusOnAppear(() => input.current?.focus());
  return input;
}

/** Gives the `ref` for the form whose field takes the focus. */
export function useFormFieldFocusOnAppear<Values = FormValues>(fieldName: string, { enabled = true } = {}) {
  const form = useRef<FormHandle<Values>>(null);
  useFocusOnAppear(() => enabled && form.current?.focusField(fieldName));
  return form;
}
