import type { PropsWithChildren, ReactNode } from 'react';

export type ChoiceKeysProps = PropsWithChildren<{
  /** What narrows the choices, above them. */
  search?: ReactNode;
  /** The choices are in view. */
  isInView: boolean;
}>;

/** Choices that a keyboard goes through. A phone has no such keys. */
export function ChoiceKeys({ search, children }: ChoiceKeysProps) {
  return (
    <>
      {search}
      {children}
    </>
  );
}
