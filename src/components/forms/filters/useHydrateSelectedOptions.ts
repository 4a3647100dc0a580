import { useEffect } from 'react';
import type { ListOption } from '../listSelect/options';
import { useSelectedOptions } from './useSelectedOptions';

/** Completes the choices that a field knows only by value, as after a link, once the options have loaded. */
export function useHydrateSelectedOptions(name: string, options: readonly ListOption[]) {
  const [selected, setSelected] = useSelectedOptions(name);

  useEffect(() => {
    if (!selected) return;
    const completed = selected.map((entry) =>
      entry.title ? entry : (options.find(({ value, title }) => title && value === entry.value) ?? entry),
    );
    if (completed.some((entry, index) => entry !== selected[index])) setSelected(completed);
  }, [selected, options, setSelected]);
}
