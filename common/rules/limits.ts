/** The largest file that can be attached, ten megabytes as phones count them. */
export const MAX_FILE_SIZE_BYTES = 10_000_000;
export const MAX_ATTACHMENTS_PER_TRANSACTION = 3;
/** Of receipts that are added together. */
export const MAX_BULK_UPLOAD_COUNT = 10;

export const MAX_TAG_NAME_LENGTH = 45;
/** Of a transaction's notes. */
export const MAX_NOTES_LENGTH = 5000;
export const MAX_GOAL_NAME_LENGTH = 100;
/** Of a question to the assistant. */
export const MAX_QUESTION_LENGTH = 4000;
/** Of what a member writes about an opportunity that doesn't suit them. */
export const MAX_DENIAL_REASON_LENGTH = 2000;
/** Of what a member writes in the sign-up's survey after the answer "Other". */
export const MAX_OTHER_PRIORITY_LENGTH = 128;
export const MIN_TICKET_DESCRIPTION_LENGTH = 12;
