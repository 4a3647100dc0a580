/**
 * Texts for deleting a household, from the button through the warning to the final confirmation.
 */
export const DELETE_HOUSEHOLD_BUTTON_TITLE = 'Delete household';

export const DELETE_HOUSEHOLD_WARNING_TEXT =
  'This deletes your household with all of its accounts and history, for every member. It cannot be undone.';

export const DELETE_HOUSEHOLD_CONFIRMATION_TITLE = 'Delete your whole household?';

/**
 * Keep the space at the end: it separates this sentence from one that follows it on the same line.
 */
export const DELETE_HOUSEHOLD_CONFIRMATION_SUBTITLE =
  'Your accounts, transactions, budgets and goals will be gone for good. ';

export const DELETE_HOUSEHOLD_CONFIRMATION_SUBTITLE_REASON = 'Before you go, would you tell us why?';
