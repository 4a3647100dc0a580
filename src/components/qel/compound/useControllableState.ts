import { useState } from 'react';

/** The owner's `value` when it gives one, else state of our own that starts at `defaultValue`. */
export function useControllableState<Value, Next extends Value = Value>(
  value: Value | undefined,
  defaultValue: Value,
  onChange?: (value: Next) => void,
) {
  const [ownValue, setOwnValue] = useState(defaultValue);

  const setValue = (next: Next) => {
    if (value === undefined) setOwnValue(next);
    onChange?.(next);
  };

  return [value === undefined ? ownValue : value, setValue] as const;
}
