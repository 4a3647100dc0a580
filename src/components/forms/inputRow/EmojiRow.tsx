/*
 * Shows the chosen emoji and opens the emoji picker screen when pressed.
 */
import { useNavigation } from '@/navigation/useNavigation';
import { EmojiPickerModalRoute } from '../routes';
import { OpeningRow } from './OpeningRow';
import { RowValue, toText } from './RowValue';
import type { RowProps } from './types';
import { useChoice } from './useChoice';

export function EmojiRow(row: RowProps<string>) {
  const { showModal } = useNavigation();
  const onEmojiSelected = useChoice(row);
  // Used twice: in the button's accessible name and as the visible value. Since the row always has
  // children, no placeholder is drawn when this is empty.
  const emoji = toText(row.value);

  return (
    <OpeningRow row={row} text={emoji} open={() => showModal(EmojiPickerModalRoute, { onEmojiSelected })}>
      <RowValue row={row} text={emoji} />
    </OpeningRow>
  );
}
