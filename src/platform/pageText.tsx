import type { PropsWithChildren, ReactNode } from 'react';

/** Keeps a text's content up to date in a page that the browser has translated. Phones translate nothing. */
export const keepInTranslation = (children: ReactNode): ReactNode => children;

/** Keeps a drawing's words as they are. */
export const Untranslated = ({ children }: PropsWithChildren) => children;
