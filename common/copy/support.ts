/**
 * Holds the support form's texts; the success subtitle is a list, one sentence per entry.
 */
export const SUPPORT = {
  FORM_SUCCESS_TITLE: 'We got your message',
  FORM_SUCCESS_SUBTITLE: [
    'Thanks for writing. Whoever answers does so by email.',
    'If you have more to add, send another message.',
  ],
  ERROR_TOAST_SUBTEXT: "We couldn't send your message. Please try again.",
};
