import { createContext, useContext } from 'react';
import type { CommandName } from './layer/types';
import type { RouteBackgroundColor } from './route';

export interface NavigationContextValue {
  componentId: string;
  routeName: string;
  backgroundColor?: RouteBackgroundColor;
  commandUsedToShowScreen?: CommandName;
  /** False until the screen has finished coming into view for the first time. */
  hasAppeared?: boolean;
}

const OUTSIDE_ANY_SCREEN: NavigationContextValue = { componentId: '', routeName: '' };

export const NavigationContext = createContext<NavigationContextValue | undefined>(undefined);

export const useNavigationContextSafe = () => useContext(NavigationContext);

/** Outside a screen the id is empty, so commands that need a screen do nothing. */
export const useNavigationContext = () => useContext(NavigationContext) ?? OUTSIDE_ANY_SCREEN;
