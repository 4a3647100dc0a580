/*
 * Shows a chosen color as a dot and opens the color picker screen when pressed. The dot takes the
 * place of the words, so the color's name is passed as `text`, which `OpeningRow` puts into the
 * button's accessible name.
 */
import { Dot } from '@/components/kit/feedback/Dot';
import { useNavigation } from '@/navigation/useNavigation';
import { resolveColor, type ColorName } from '@/theme/colors';
import { useTheme } from '@/theme/useTheme';
import { ColorPickerRoute } from '../routes';
import { OpeningRow } from './OpeningRow';
import { toText } from './RowValue';
import type { RowProps } from './types';
import { useChoice } from './useChoice';

export function ColorRow(row: RowProps<string>) {
  const { showModal } = useNavigation();
  const theme = useTheme();
  const onSelect = useChoice(row);
  // Without a color this is an empty text, and the dot is drawn transparent.
  const color = toText(row.value);

  return (
    <OpeningRow
      row={row}
      text={color}
      open={() => showModal(ColorPickerRoute, { colors: row.colors ?? [], selected: color, onSelect })}
    >
      <Dot color={color ? resolveColor(color as ColorName, theme) : 'transparent'} />
    </OpeningRow>
  );
}
