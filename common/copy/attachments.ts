/**
 * Words the adding of an attachment and the confirmation before its permanent removal.
 */
export const ATTACHMENTS = { ADD_ATTACHMENT: 'Add an attachment' };

export const ATTACHMENT_DELETE_ALERT_TITLE = 'Delete attachment?';

export const ATTACHMENT_DELETE_ALERT_DESCRIPTION = 'It will be permanently removed from this transaction.';
