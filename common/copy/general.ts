import { DEFAULT_ERROR_MESSAGE } from '@common/rules/texts';

/** The title of a failure that is told below it. */
export const ERROR_TITLE = 'Sorry, something went wrong';

/** What many screens say of a write that failed without a reason. */
export const TRY_LATER = { title: ERROR_TITLE, text: 'Please try again later.' };

/** The title of the alert or toast after a failed action. */
export const GENERAL_ERROR_MESSAGE = DEFAULT_ERROR_MESSAGE;

/** Said in place of any other words when the answer to a write was lost, since it may have been done. */
export const OUTCOME_UNKNOWN_MESSAGE = "We couldn't tell whether this was saved.";

export const BEFORE_UNLOAD_MESSAGE = 'You have unsaved changes. Are you sure you want to leave?';
/** On the screens of a household without accounts. */
export const SAMPLES_NOTE = 'The faded figures are only an example.';

export const LEARN_MORE = 'Learn more';
export const GENERAL_SHARE_SUBJECT = 'My finances in Quorvan';
