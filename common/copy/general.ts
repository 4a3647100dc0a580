export const DEFAULT_ERROR_MESSAGE = 'Sorry, something went wrong. Please try again.';

/** The title of the alert or toast after a failed action. */
export const GENERAL_ERROR_MESSAGE = DEFAULT_ERROR_MESSAGE;

export const DEFAULT_REQUIRED_MESSAGE = 'This field is required';
export const BEFORE_UNLOAD_MESSAGE = 'You have unsaved changes. Are you sure you want to leave?';
export const LEARN_MORE = 'Learn more';
export const GENERAL_SHARE_SUBJECT = 'My finances in Quorvan';
