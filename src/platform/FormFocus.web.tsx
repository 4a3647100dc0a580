import { useEffect, useImperativeHandle, useRef } from 'react';
import type { FormFocusProps } from './FormFocus';

const FIELD = ':is(input, textarea, [data-field]):enabled:not([readonly])';

const findFields = (form: HTMLElement | null) => Array.from(form?.querySelectorAll<HTMLElement>(FIELD) ?? []);

const isBefore = (node: Node, other: Node) =>
  Boolean(node.compareDocumentPosition(other) & Node.DOCUMENT_POSITION_FOLLOWING);

/** The first field that a message stands in or below. */
function findWrongField(form: HTMLElement | null) {
  const messages = Array.from(form?.querySelectorAll('[role="alert"]') ?? []);
  const first = messages.find(({ textContent }) => textContent?.trim());
  return first && findFields(form).findLast((field) => isBefore(field, first));
}

/** A form's first field takes the focus, unless another has it, and after a failed submission its first wrong one. */
export function FormFocus({ ref, isInView, isSubmitting, children }: FormFocusProps) {
  const form = useRef<HTMLDivElement>(null);
  const wasSubmitting = useRef(false);

  useImperativeHandle(ref, () => ({
    findNextField: () => findFields(form.current).find((field) => isBefore(document.activeElement ?? document, field)),
  }));

  useEffect(() => {
    // The page has it, or a box around the form that took it for want of something better.
    const isFocusFree = document.activeElement?.contains(form.current) ?? true;
    if (isInView && isFocusFree) findFields(form.current)[0]?.focus();
  }, [isInView]);

  useEffect(() => {
    const hasSubmitted = wasSubmitting.current && !isSubmitting;
    wasSubmitting.current = isSubmitting;
    if (!hasSubmitted) return;
    // The field in which Enter was pressed gives up the focus in a moment.
    const timer = setTimeout(() => findWrongField(form.current)?.focus());
    return () => clearTimeout(timer);
  }, [isSubmitting]);

  return (
    <div ref={form} style={{ display: 'contents' }}>
      {children}
    </div>
  );
}
