import type { TextInputProps } from 'react-native';

type Props = Pick<TextInputProps, 'selectTextOnFocus' | 'onFocus'>;

/** What an input needs to select its text when it gets the focus. */
export const selectOnFocus = (props: Props): Props => props;
