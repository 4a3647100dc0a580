/**
 * Asks for permission to notify. The key REMIND_ME belongs to the button that accepts.
 */
export const PERMISSION_REQUEST_MODAL = {
  TITLE: 'Stay on top of your money',
  BODY: 'Get a notification when a transaction needs your review, a bill is coming up or an account needs attention.',
  BUTTONS: { REMIND_ME: 'Turn on notifications', MAYBE_LATER: 'Maybe later' },
};
