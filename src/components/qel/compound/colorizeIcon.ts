import { cloneElement, Fragment, isValidElement, type ReactNode } from 'react';
import type { ColorName } from '@/theme/colors';

/** Gives an icon element its container's colour, unless it has one of its own. Anything else comes back unchanged. */
export function colorizeIcon(node: ReactNode, token: ColorName | undefined): ReactNode {
  if (!isValidElement<{ color?: string }>(node) || node.type === Fragment) return node;
  return cloneElement(node, { color: node.props.color ?? token });
}
