import { createContext, use } from 'react';

/** Carries the `showQelOutlines` setting, so that not every view and text subscribes to the store. */
export const OutlinesContext = createContext(false);

export const useOutlineClasses = () => use(OutlinesContext) && 'border border-dashed border-tag-pink';
