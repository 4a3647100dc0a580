/*
 * Fixed sentences for people to read, exported as plain strings so that a caller or a test can
 * compare them word for word. Only the one on descriptions is put together, from a limit, when the
 * module loads.
 */
import { MIN_TICKET_DESCRIPTION_LENGTH } from './limits.ts';

// What the app and the server say in the same words, where no rule beside this file says it.

export const DEFAULT_ERROR_MESSAGE = 'Sorry, something went wrong. Please try again.';
export const BLOCKED_HOUSEHOLD_MESSAGE = 'We could not process your request at the moment. Please contact support.';

export const DEFAULT_REQUIRED_MESSAGE = 'This field is required';
export const INVALID_EMAIL_MESSAGE = 'Please enter a valid email';
export const AMOUNT_REQUIRED_MESSAGE = 'Please enter an amount.';
export const AMOUNT_ABOVE_ZERO_MESSAGE = 'Please enter an amount greater than 0.';

export const INVITED_HAS_ACCOUNT_MESSAGE =
  'This email already has an account. Invite another address, or ask them to leave or delete their household first, in Settings.';

export const TAG_NAME_TAKEN_MESSAGE = 'A tag with this name already exists.';
export const SENDER_KNOWN_MESSAGE = 'This email is already associated with your account';
/**
 * The size is written out here, so a changed limit needs this sentence changed too.
 */
export const PICTURE_TOO_LARGE_MESSAGE = 'This picture is larger than 10 MB. Please choose a smaller one.';
/**
 * Takes its number from the limit itself, so the two can't drift apart.
 */
export const DESCRIPTION_TOO_SHORT_MESSAGE = `Description should be at least ${MIN_TICKET_DESCRIPTION_LENGTH} characters long`;
export const WEEK_REVIEWED_MESSAGE = 'Another week reviewed—nice work!';
