import type { ViewStyle } from 'react-native';
import { columnPx } from './tokens';

/** The style of a screen's content: all the width on a phone, one centred column in a wide window. */
export const PAGE_COLUMN = { width: '100%', maxWidth: columnPx.page, alignSelf: 'center' } as const satisfies ViewStyle;
