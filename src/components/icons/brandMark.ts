/**
 * The brand mark in a box of 28 by 24: a Q whose counter is a house, and whose tail is the path to its door.
 * Fill it with the even-odd rule.
 */
export const MARK_PATH =
  'M13 0a12 12 0 0 1 9.75 19H25.5a2.5 2.5 0 0 1 0 5H13a12 12 0 0 1 0-24Z' +
  'M12.2 5.5 7.6 9.55a1.8 1.8 0 0 0-.6 1.35v5a1.3 1.3 0 0 0 1.3 1.3h9.4a1.3 1.3 0 0 0 1.3-1.3v-5a1.8 1.8 0 0 0-.6-1.35L13.8 5.5a1.2 1.2 0 0 0-1.6 0Z';
