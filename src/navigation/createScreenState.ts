import { useCallback, useEffect, useState } from 'react';
import { getItem } from './layer/items';
import { useNavigationContext } from './NavigationContext';

/**
 * Makes a `useState` for one value per screen, which is still there when a new root opens that screen again (see
 * `openPlace`). A modal that stayed open meanwhile reaches the new screen through the setter that it was given.
 *
 * @example const useSearch = createScreenState<string>();
 */
export function createScreenState<Value>() {
  const states = new WeakMap<object, { value: Value; setValue: (value: Value) => void }>();

  return function useScreenState(getInitial: () => Value) {
    const { componentId } = useNavigationContext();
    const [screen] = useState(() => getItem(componentId)?.identity ?? {});
    const [value, setValue] = useState(() => states.get(screen)?.value ?? getInitial());
    useEffect(() => void states.set(screen, { value, setValue }), [screen, value]);

    const set = useCallback(
      (next: Value) => {
        setValue(next);
        states.get(screen)?.setValue(next);
      },
      [screen],
    );
    return [value, set] as const;
  };
}
