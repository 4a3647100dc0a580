export const DEFAULT_ANIMATION_DELAY_MS = 200;
export const DEFAULT_BLOCK_DELAY_MS = 150;
/** What the header of an overlay modal takes. */
export const OVERLAY_MODAL_HEADER_HEIGHT_PT = 73;
