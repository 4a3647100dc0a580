import type { ReactNode, Ref } from 'react';

export type FormFocusHandle = { findNextField: () => { focus: () => void } | undefined };

export type FormFocusProps = {
  ref?: Ref<FormFocusHandle>;
  /** The form's screen is in view. */
  isInView: boolean;
  isSubmitting: boolean;
  children?: ReactNode;
};

/** On a phone the focus brings up the keyboard, so each screen asks for it by itself. */
export const FormFocus = ({ children }: FormFocusProps) => children;
