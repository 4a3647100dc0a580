/**
 * Wording for a cash flow chart, from its empty state to the popover that shares it as an image.
 */
export const CASH_FLOW = {
  SANKEY_EMPTY: 'There is no cash flow to show for this period.',
  SHARE_POPOVER_CONTENT: 'Share this chart as an image.',
  SHARE_POPOVER_HIDE_AMOUNTS: 'Hide amounts',
  SHARE_POPOVER_TRANSPARENT_BACKGROUND: 'Transparent background',
  SHARE_BUTTON: 'Share',
  GENERATE_IMAGE_BUTTON: 'Create image',
};
