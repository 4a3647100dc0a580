// Words by which the app and the server know what the other means. People don't read them, or read others in their place.

export const TOO_MANY_REQUESTS_MESSAGE = 'Please try again later: TOO_MANY_REQUESTS';

/** The question that takes up a reply that was stopped. */
export const CONTINUE_RESPONSE_MESSAGE = 'Continue response';

/** How the tokens of the page that stands in for Plaid begin. */
export const PLAID_STAND_IN_PREFIX = 'link-standin-';

/** What a login at Plaid may have alone, by the name of Plaid's page that looks for it. */
export type PlaidFocus = 'investments' | 'loans';

/** By which the page that stands in for Coinbase knows the app. It is no secret, and means nothing to anybody else. */
export const COINBASE_STAND_IN_CLIENT_ID = 'f201a192494c26cf18432404dbaebb1b567548a17064aa6a3d728ff0a45df0e9';

/** Why somebody can't sign in to their household any more. */
export type EndOfAccess = 'left' | 'removed' | 'householdDeleted';
