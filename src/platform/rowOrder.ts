import type { RefObject } from 'react';

/** Has a row of a recycling list stand in the page where it is shown. Phones go by the screen anyway. */
export const useRowOrder: (row: RefObject<object | null>, index: number) => void = () => {};
