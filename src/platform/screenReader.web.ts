/** A page can't tell, and needn't: a screen reader there reaches whatever the keyboard does. */
export const useIsScreenReaderOn = () => false;
