/*
 * Gives a browser no icon manager, so callers must expect `undefined`.
 */
import type { AppIcon } from './appIcon';

export const AppIconManager: AppIcon | undefined = undefined;
