/** Props for a view that is drawn but not to be used: screen readers skip it, and so does a browser's Tab key. */
export const OUT_OF_REACH = { 'aria-hidden': true, inert: true };
