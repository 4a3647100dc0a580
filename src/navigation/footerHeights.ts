/** How high the bar is that each screen has pinned under its content, by the screen's id. */
export const footerHeights = new Map<string, number>();
