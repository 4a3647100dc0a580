/**
 * Texts that introduce the weekly search for savings, cover the wait and announce the result. The
 * slides are an array, so their order here is the order of the story: what is watched, what it is
 * worth, how to act. The loading text promises a message later, which the toast texts word.
 */
export const CONTINUOUS_MONITORING_ONBOARDING = {
  SLIDES: [
    {
      TITLE: 'We keep watch for you',
      DESCRIPTION: 'Once a week, Quorvan looks for prices that rose, services that overlap and cheaper ways to pay.',
    },
    { TITLE: 'See what you could save', DESCRIPTION: 'Each opportunity shows what it is worth to you over a year.' },
    { TITLE: 'Act in minutes', DESCRIPTION: 'Follow a few clear steps, then watch your savings add up.' },
  ],
  LOADING_TITLE: 'Looking for savings',
  LOADING_DESCRIPTION: 'This may take a moment. Feel free to leave, and we’ll let you know when it’s done.',
  TOAST_READY_TITLE: 'Your savings opportunities are ready',
  TOAST_READY_DESCRIPTION: 'See what we found in your spending.',
  TOAST_READY_ACTION: 'View',
};
