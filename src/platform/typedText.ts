/**
 * Gives a function that tells whether a field is open in which someone has typed. Only a browser needs it, where another
 * tab or a new build may want the page to start anew.
 */
export const followTyping = () => () => false;
