import type { PropsWithChildren } from 'react';

/** Lifts an overlay above a sheet that is open as it appears. iOS does so by itself; Android has no way to. */
export const AboveSheets = ({ children }: PropsWithChildren) => children;
