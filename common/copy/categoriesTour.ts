/**
 * Titles and subtitles that introduce the income, expense and transfer categories. The three
 * entries have the same shape, so one screen can pick its texts by key.
 */
export const CATEGORIES_TOUR = {
  INCOME: {
    TITLE: 'Income categories',
    SUBTITLE: 'Customize your income categories to understand historical income and plan for future income.',
  },
  EXPENSE: {
    TITLE: 'Expense categories',
    SUBTITLE: 'Customize your expense categories to understand historical spending and plan for future expenses.',
  },
  TRANSFER: {
    TITLE: 'Transfer categories',
    SUBTITLE: 'Customize your transfer categories to use when you move money between your accounts or institutions.',
  },
};
