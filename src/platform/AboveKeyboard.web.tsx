import type { PropsWithChildren } from 'react';

// A browser scrolls the focused field into view by itself.

export const KeyboardRoot = ({ children }: PropsWithChildren) => children;

export const AboveKeyboard = ({ children }: PropsWithChildren) => children;
