import { isEqual } from 'es-toolkit';
import { memo, type FunctionComponent } from 'react';

/** Like `memo`, for a component whose callers build equal records and lists anew at every render. */
export function deepMemo<Props extends object>(component: FunctionComponent<Props>) {
  return memo(component, isEqual);
}
