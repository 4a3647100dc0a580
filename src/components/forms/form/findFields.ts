import { Children, isValidElement, type ReactNode } from 'react';
import { Icon } from '@/components/kit/media/Icon';
import type { ValidationOptions } from '@common/lib/validation/createValidationSchema';

type FieldOptions = ValidationOptions & { multiline?: boolean; disabled?: boolean; onlyShowApiErrors?: boolean };

export type FieldRecord = FieldOptions & { isLastInSection: boolean };

/** The named elements of a tree, in reading order. It cannot see what other components render. */
export function findFields(children: ReactNode): FieldRecord[] {
  return Children.toArray(children).flatMap((child, index, siblings) => {
    if (!isValidElement<Partial<FieldOptions> & { children?: ReactNode }>(child)) return [];
    const { name, children: inner, ...options } = child.props;
    const fields = findFields(inner);
    // An icon has a name too, but would only swallow a return key.
    if (typeof name !== 'string' || child.type === Icon) return fields;
    return [...fields, { ...options, name, isLastInSection: index === siblings.length - 1 }];
  });
}

/** Where the return key leads. A name that isn't in the list stands before the first field. */
export function findNextField(fields: readonly FieldRecord[], name: string): FieldRecord | undefined {
  return fields.slice(fields.findIndex((field) => field.name === name) + 1).find((field) => !field.disabled);
}
