export const DELETE_HOUSEHOLD_BUTTON_TITLE = 'Delete account';

export const DELETE_HOUSEHOLD_WARNING_TEXT =
  'This permanently deletes your household and all of its data, for every member. It cannot be undone.';

export const DELETE_HOUSEHOLD_CONFIRMATION_TITLE = 'Delete your account?';

export const DELETE_HOUSEHOLD_CONFIRMATION_SUBTITLE =
  'Your accounts, transactions, budgets and goals will be gone for good. ';

export const DELETE_HOUSEHOLD_CONFIRMATION_SUBTITLE_REASON = 'Before you go, would you tell us why?';
