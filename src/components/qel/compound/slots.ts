import {
  Children,
  cloneElement,
  Fragment,
  isValidElement,
  type JSXElementConstructor,
  type ReactElement,
  type ReactNode,
} from 'react';

/** Whether a child is an element of the given part. */
export function isPart<Props>(child: ReactNode, part: JSXElementConstructor<Props>): child is ReactElement<Props> {
  return isValidElement(child) && child.type === part;
}

/** The children as one flat list, with fragments replaced by what they hold. Every element has a key that is stable. */
export function flattenFragments(children: ReactNode, keyPrefix = ''): ReactNode[] {
  return Children.toArray(children).flatMap((child) => {
    if (!isValidElement<{ children?: ReactNode }>(child)) return [child];
    const key = `${keyPrefix}${child.key}`;
    if (child.type === Fragment) return flattenFragments(child.props.children, key);
    return [keyPrefix ? cloneElement(child, { key }) : child];
  });
}

/** Takes the first child of each named part out of the children: `pickParts(children, { label: Label })`. */
export function pickParts<Name extends string>(children: ReactNode, parts: Record<Name, JSXElementConstructor<never>>) {
  const found: Partial<Record<Name, ReactElement>> = {};
  let rest = flattenFragments(children);
  for (const name in parts) {
    const match = rest.find((child) => isPart(child, parts[name]));
    found[name] = match;
    rest = rest.filter((child) => child !== match);
  }
  return { ...found, rest };
}
