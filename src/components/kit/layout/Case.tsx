import { Children, isValidElement, type ReactNode } from 'react';

type CaseProps = {
  /** A value, or a function that is asked only if no earlier case matched. */
  when?: unknown;
  default?: boolean;
  children?: ReactNode | (() => ReactNode);
};

export function Case({ children }: CaseProps) {
  return typeof children === 'function' ? children() : children;
}

function pickCases(children: ReactNode) {
  let hasMatched = false;
  return Children.toArray(children).filter((child) => {
    if (!isValidElement<CaseProps>(child) || child.type !== Case) return true;
    if (hasMatched) return false;
    const { when, default: isDefault } = child.props;
    if (isDefault) return true;
    hasMatched = Boolean(typeof when === 'function' ? (when as () => unknown)() : when);
    return hasMatched;
  });
}

/** Draws the first `Case` that matches, and every child that is not a `Case`. */
export function Switch({ children }: { children?: ReactNode }) {
  return pickCases(children);
}
