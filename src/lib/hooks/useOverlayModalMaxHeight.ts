import { useSafeAreaDimensions } from './useSafeAreaDimensions';

/** The most that a sheet's content may take of the screen's height. */
export const useOverlayModalMaxHeight = () => useSafeAreaDimensions().height;
