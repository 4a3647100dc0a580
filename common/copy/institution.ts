/**
 * Texts for trouble with an institution and for accounts that need an iPhone to connect.
 */
export const INSTITUTION = {
  FALLBACK_ISSUES_REPORTED_MESSAGE:
    'Some members are having trouble connecting to this institution. Your data may be delayed until that is resolved.',
};

/**
 * Tells the member to switch devices, since retrying elsewhere cannot help.
 */
export const APPLE_CARD = {
  IPHONE_REQUIRED: {
    TITLE: 'iPhone required',
    DESCRIPTION:
      'Apple Card, Apple Cash and Savings can only be connected from an iPhone. Open Quorvan there to continue.',
  },
};
