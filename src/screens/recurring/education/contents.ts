/*
 * Holds the texts of the education pages as plain data that EducationModal lays out. Wording that
 * is shared with other code comes from RECURRING, the rest is written here. The picture's name is
 * a type import, so loading these texts does not load the drawings.
 */
import { RECURRING } from '@common/copy/recurring';
import type { EducationPictureName } from './EducationPicture';

/**
 * Each field is optional, and the modal leaves out the part for a missing one.
 */
export type EducationContent = {
  title?: string;
  picture?: EducationPictureName;
  headerTitle?: string;
  description?: readonly string[];
  /** Last, in italics. */
  callToAction?: readonly string[];
  /** A button leads on to bill sync. */
  leadsToBillSync?: boolean;
};

export const INCOME_SUMMARY_EDUCATION: EducationContent = {
  title: 'Income',
  description: [RECURRING.NO_TRANSFER_IN_SUMMARY_DESCRIPTION],
};

export const EXPENSE_SUMMARY_EDUCATION: EducationContent = {
  title: 'Expenses',
  description: [RECURRING.NO_TRANSFER_IN_SUMMARY_DESCRIPTION],
};

export const CREDIT_CARDS_SUMMARY_EDUCATION: EducationContent = {
  title: 'Credit cards',
  description: [RECURRING.INCLUDES_SPINWHEEL_CREDIT_CARDS],
};

/**
 * Without a title, the bar at the top holds just the close button, and headerTitle serves as the
 * heading.
 */
export const MANAGE_SYNCED_BILLS_EDUCATION: EducationContent = {
  picture: 'syncedBills',
  headerTitle: 'Manage your synced bills on the web',
  description: [
    'For the time being, managing your synced bills is only available on our web application.',
    'Please open the recurring page on a desktop or laptop web browser for more options.',
  ],
};

/**
 * Also opened by a link to the recurring screen, through useRecurringLink.
 */
export const SET_UP_BILL_SYNC_EDUCATION: EducationContent = {
  picture: 'billSync',
  headerTitle: 'Bill syncing is here ✨',
  description: [
    'Quorvan can now provide statement balances for credit card and loans, so you can better plan your cash flow and worry less about forgetting a payment.',
  ],
  leadsToBillSync: true,
};
