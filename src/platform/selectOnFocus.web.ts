import type { TextInputProps } from 'react-native';

type Props = Pick<TextInputProps, 'selectTextOnFocus' | 'onFocus'>;

/**
 * What an input needs to select its text when it gets the focus. The web's own way does it a moment later: on a busy
 * machine the first digits are there by then, and the next one would replace them.
 */
export function selectOnFocus({ selectTextOnFocus, onFocus }: Props): Props {
  if (!selectTextOnFocus) return { onFocus };
  return {
    onFocus(event) {
      const input = event.target as unknown as HTMLInputElement;
      const { value } = input;
      const selectAgain = () =>
        setTimeout(() => {
          const hasCaret = document.activeElement === input && input.selectionStart === input.selectionEnd;
          if (hasCaret && input.value === value) input.select();
        });
      input.select();
      // A press sets the caret after this, and so does the first one on an input that has the focus from the start.
      selectAgain();
      input.addEventListener('click', selectAgain, { once: true });
      onFocus?.(event);
    },
  };
}
