export const SUPPORT = {
  FORM_SUCCESS_TITLE: 'We got your message',
  FORM_SUCCESS_SUBTITLE: [
    'Thanks for writing. The answer comes by email.',
    'If you have more to add, just answer that email.',
  ],
  ERROR_TOAST_SUBTEXT: "We couldn't send your message. Please try again.",
};
