/*
 * Carries the theme down the tree; `undefined` means that no provider stands above.
 */
import { createContext } from 'react';
import type { Theme } from './Theme';

export const ThemeContext = createContext<Theme | undefined>(undefined);
