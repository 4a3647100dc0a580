/*
 * Checks the texts that are built from arguments, where a wrong plural, a missing fallback or
 * swapped amounts would go unnoticed by the compiler. Each row pairs a finished text with the
 * words expected of it.
 */
import { BUDGET } from './budget';
import { GOALS } from './earlierGoals';
import { NEEDS_REVIEW_BY } from './needsReviewBy';
import { SETTINGS_DATA } from './settingsData';

// Counts are tested at their edges: 0 drops the number, 1 takes the singular and 1200 gains a
// thousands separator. The last row pins the argument order: the flexible budget comes first,
// although the sentence names it last.
test.each([
  [SETTINGS_DATA.BUTTONS.SUBMIT(0), 'Delete transactions'],
  [SETTINGS_DATA.BUTTONS.SUBMIT(1), 'Delete 1 transaction'],
  [SETTINGS_DATA.CONFIRMATION_MESSAGE.TITLE(1200), 'Are you sure you want to delete 1,200 transactions?'],
  [SETTINGS_DATA.SUCCESS_MESSAGE.MESSAGE(1), 'This transaction has been permanently removed.'],
  [SETTINGS_DATA.SUCCESS_MESSAGE.MESSAGE(2), 'These transactions have been permanently removed.'],
  [GOALS.DASHBOARD_CARD.SUBTITLE(1), 'Your top priorities'],
  [GOALS.DASHBOARD_CARD.SUBTITLE(2), 'Your top 2 priorities'],
  [NEEDS_REVIEW_BY.REVIEWED_LABEL(null, 'Jan 5'), 'Reviewed by a transaction rule on Jan 5'],
  [
    BUDGET.FLEXIBLE_BUDGET_EXCEEDED.TOOLTIP_TEXT('$1', '$2'),
    'Your category budgets ($2) are greater than your Flexible budget ($1).',
  ],
])('built text %#: %s', (text, expected) => {
  // The comparison is exact, so a changed comma or space fails too.
  expect(text).toBe(expected);
});
