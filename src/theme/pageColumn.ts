import type { ViewStyle } from 'react-native';
import { columnPx } from './tokens';

/** The style of a screen's content: all the width on a phone, one centred column in a wide window. */
export const PAGE_COLUMN = { width: '100%', maxWidth: columnPx.page, alignSelf: 'center' } as const satisfies ViewStyle;

/** The same for rows that reach both edges of a phone. */
export const LIST_COLUMN = { ...PAGE_COLUMN, maxWidth: columnPx.list } as const satisfies ViewStyle;
