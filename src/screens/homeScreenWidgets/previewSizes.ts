import { Dimensions } from 'react-native';

/** The previews look as on a phone, also where there is more room. */
const LARGEST_PHONE = 430;
const MARGIN = 24;

const { width, height } = Dimensions.get('window');
const shortSide = Math.min(width, height, LARGEST_PHONE);

export const DEBUG_WIDGET_WIDTH = shortSide - MARGIN;
export const DEBUG_WIDGET_HEIGHT = DEBUG_WIDGET_WIDTH * 0.6;

export const DEBUG_SMALL_WIDGET_WIDTH = shortSide / 2 - MARGIN;
export const DEBUG_SMALL_WIDGET_HEIGHT = DEBUG_SMALL_WIDGET_WIDTH;
