import { createContext, type ComponentRef, type RefObject } from 'react';
import type { View } from 'react-native';

/** The room of the screen around, below its bar. */
export const ScreenArea = createContext<RefObject<ComponentRef<typeof View> | null> | null>(null);
