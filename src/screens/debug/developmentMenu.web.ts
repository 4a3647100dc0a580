/** A browser has no such menu. */
export function addDevelopmentMenu() {}
