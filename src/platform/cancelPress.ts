/** Keeps a touch that has become a gesture from also ending as a press. Phones see to that by themselves. */
export function cancelPress() {}
