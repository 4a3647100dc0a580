import type { ReactNode } from 'react';
import { useFormContext, type FieldMeta } from './FormContext';

type Props<Value> = { name: string; children: (meta: FieldMeta<Value>) => ReactNode };

/** Hands one field's value, error and touched flag to a render function. */
export function FieldConsumer<Value>({ name, children }: Props<Value>) {
  return children(useFormContext().getFieldMeta<Value>(name));
}
