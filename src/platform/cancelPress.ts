/** Keeps a touch that has become a gesture from also ending as a press. Phones see to that by themselves. */
export function cancelPress() {}

/** For whatever a press has brought under the pointer, which must not get the second half of a double click. */
export function ignoreSecondClick() {}
