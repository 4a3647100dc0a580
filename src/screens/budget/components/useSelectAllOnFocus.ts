import { useCallback, useEffect, useRef, useState } from 'react';
import { useCurrentReference } from '@/lib/hooks/useCurrentReference';
import { isIOS } from '@/platform/device';

/** iOS sets the caret after it has told of the focus. */
const CARET_DELAY_MS = 50;

type Selection = { start: number; end: number };

/** Selects the whole `text` of an input when it takes the focus, where `selectTextOnFocus` doesn't do it. */
export function useSelectAllOnFocus<Value>(onChange: (value: Value) => void, text: string) {
  const [selection, setSelection] = useState<Selection>();
  const timer = useRef<ReturnType<typeof setTimeout>>(undefined);
  const latestText = useCurrentReference(text);
  useEffect(() => () => clearTimeout(timer.current), []);

  const onFocus = useCallback(() => {
    if (!isIOS) return;
    clearTimeout(timer.current);
    timer.current = setTimeout(() => setSelection({ start: 0, end: latestText.current.length }), CARET_DELAY_MS);
  }, [latestText]);

  const clearSelection = useCallback(() => {
    clearTimeout(timer.current);
    setSelection(undefined);
  }, []);

  const onChangeText = useCallback(
    (value: Value) => {
      clearSelection();
      onChange(value);
    },
    [clearSelection, onChange],
  );

  return { selection, onFocus, onChangeText, clearSelection };
}
