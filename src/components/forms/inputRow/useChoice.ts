import { useStableCallback } from '@/lib/hooks/useStableCallback';
import type { RowProps } from './types';

/** For a row whose choice is made on a screen of its own, which closes with it. */
export const useChoice = (row: RowProps<string>) =>
  useStableCallback((choice: string) => {
    row.onChange?.(choice);
    row.onBlur?.();
  });
