export const COMMON_WIDGET_CLICK_ACTIONS = {
  OPEN_SETTINGS: 'OPEN_SETTINGS',
  OPEN_QUORVAN_APP: 'OPEN_QUORVAN_APP',
} as const;

/** A widget without data only opens the app. Every click action of one that shows data goes through here. */
export const getConditionalClickAction = (showPlaceholder: boolean, clickAction: string) =>
  showPlaceholder ? COMMON_WIDGET_CLICK_ACTIONS.OPEN_QUORVAN_APP : clickAction;
