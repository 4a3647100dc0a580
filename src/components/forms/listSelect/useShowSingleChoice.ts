/*
 * Opens the list screen, pushed or as a modal, with the options that match the current value
 * marked as selected. What the screen reports is matched by value to the caller's own options, and
 * that object goes to `onSelect`.
 */
import type { ReactNode } from 'react';
import { useStableCallback } from '@/lib/hooks/useStableCallback';
import { useNavigation } from '@/navigation/useNavigation';
import { ListSelectScreenRoute } from '../routes';
import type { ListOption } from './options';

type Choice<Option> = {
  title: string;
  options: Option[];
  value: string | undefined;
  modal: boolean;
  /** Below the options. */
  footer?: ReactNode;
};

/** Gives a function that opens a short list, without search or footer, on which one press chooses. */
export function useShowSingleChoice<Option extends ListOption>(onSelect: (option: Option) => void) {
  const { push, showModal } = useNavigation();
  const select = useStableCallback(onSelect);

  return ({ title, options, value, modal, footer }: Choice<Option>) =>
    (modal ? showModal : push)(ListSelectScreenRoute, {
      title,
      options,
      selected: options.filter((option) => option.value === value),
      allowMultiple: false,
      allowFooter: false,
      showSearchBar: false,
      ListFooterComponent: footer ? () => footer : undefined,
      onChangeSelected: ([chosen]) => {
        // An empty selection, or a value that is not among `options`, finds nothing, and
        // `onSelect` is not called.
        const option = options.find((candidate) => candidate.value === chosen?.value);
        if (option) select(option);
      },
    });
}
