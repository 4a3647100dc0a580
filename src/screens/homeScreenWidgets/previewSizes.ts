import { Dimensions } from 'react-native';

const { width, height } = Dimensions.get('window');
const MARGIN = 24;

export const DEBUG_WIDGET_WIDTH = Math.min(width, height) - MARGIN;
export const DEBUG_WIDGET_HEIGHT = DEBUG_WIDGET_WIDTH * 0.6;

export const DEBUG_SMALL_WIDGET_WIDTH = Math.min(width / 2, height / 2) - MARGIN;
export const DEBUG_SMALL_WIDGET_HEIGHT = DEBUG_SMALL_WIDGET_WIDTH;
