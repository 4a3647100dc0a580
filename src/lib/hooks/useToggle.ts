import { useMemo, useState } from 'react';

/** A boolean state. The three setters never change. */
export function useToggle(initialValue = false) {
  const [value, setValue] = useState(initialValue);
  const controls = useMemo(
    () => ({
      toggle: () => setValue((current) => !current),
      setOn: () => setValue(true),
      setOff: () => setValue(false),
    }),
    [],
  );
  return [value, controls] as const;
}
