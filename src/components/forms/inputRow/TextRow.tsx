/*
 * Draws a row whose text is typed in place, with focus handling and accessibility props from
 * useRowInput. A disabled row mounts no input and shows the same text through RowValue. The parent
 * owns the value, so each edit goes out through onChange and comes back as row.value.
 */
import { isWeb } from '@/platform/device';
import { TextInput } from '../TextInput';
import { RowFrame } from './RowFrame';
import { RowIcon, RowValue, toText } from './RowValue';
import type { RowProps } from './types';
import { useRowInput } from './useRowInput';

const NO_BREAK_SPACE = '\u00a0';

export function TextRow(row: RowProps<string>) {
  const { multiline } = row;
  // inputKey must stay the key of the TextInput, since changing it is how useRowInput has the
  // input mounted anew.
  const { inputKey, inputProps, frameProps } = useRowInput(row);
  const text = toText(row.value);
  // A phone's right-aligned input doesn't show a space at the end of its text, but does show a no-break space.
  const showsNoBreakSpace = !isWeb && !multiline && !row.secureTextEntry;

  return (
    <RowFrame row={row} {...frameProps}>
      {row.disabled ? (
        <RowValue row={row} text={text} />
      ) : (
        <>
          <RowIcon icon={row.icon} />
          <TextInput
            key={inputKey}
            numberOfLines={multiline ? undefined : 1}
            textAlignVertical={multiline ? 'top' : undefined}
            scrollEnabled={false}
            {...inputProps}
            value={showsNoBreakSpace ? text.replace(' ', NO_BREAK_SPACE) : text}
            onChangeText={(typed) => row.onChange?.(showsNoBreakSpace ? typed.replaceAll(NO_BREAK_SPACE, ' ') : typed)}
          />
        </>
      )}
    </RowFrame>
  );
}
