import { OpeningRow } from './OpeningRow';
import { toText } from './RowValue';
import type { RowProps } from './types';

/** Its `onPress` opens what there is to choose from. */
export function ButtonRow(row: RowProps<string>) {
  return <OpeningRow row={row} text={toText(row.value)} />;
}
