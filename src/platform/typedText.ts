/**
 * Gives a function that tells whether a field is open in which someone has typed. Only a browser needs it, whose other
 * tabs may want this one to start anew.
 */
export const followTyping = () => () => false;
