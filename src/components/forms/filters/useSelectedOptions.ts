import { omit } from 'es-toolkit';
import { useStableCallback } from '@/lib/hooks/useStableCallback';
import { useFormContext } from '../FormContext';
import type { SelectedOption } from '../listSelect/options';

/** The options that a filter field holds, and the way to replace them. */
export function useSelectedOptions<Fields>(name: string) {
  const { getFieldMeta, setFieldValue } = useFormContext();
  const { value } = getFieldMeta<readonly SelectedOption<Fields>[] | null | undefined>(name);

  // Form values end up in the store, which is no place for elements.
  const setSelected = useStableCallback((options: readonly SelectedOption[]) => {
    void setFieldValue(
      name,
      options.map((option) => omit(option, ['icon', 'smallIcon'])),
    );
  });
  return [value, setSelected] as const;
}
