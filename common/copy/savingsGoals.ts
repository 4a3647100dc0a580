/*
 * Holds the wording for savings goals and debt pay down: setup, funding, archiving, deletion and
 * the budget. Most entries are plain strings grouped by the dialog or card that shows them. The
 * functions among them cover sentences that depend on a count, an account name or an amount, and
 * they return finished text without checking their arguments. Callers therefore pass amounts and
 * names ready for display, while counts go in as numbers so that the noun can agree with them.
 */
import { pluralize } from '@common/lib/pluralize';

/**
 * Stands outside SAVINGS_GOALS, so it can be imported without the rest. It is worded for any
 * projection and names no goal, amount or date.
 */
export const GOALS_LEGAL_DISCLAIMER =
  'Projections are estimates based on what you entered. They are not a guarantee of results, nor financial advice.';

/**
 * In the CANCEL dialogs, the inner CANCEL labels the button that stays and CONFIRM the one that
 * leaves: under MIGRATE, "Keep going" against "Stop". Swapping them would make a person discard
 * work by accident. Archiving and deleting promise different things: an archived goal keeps its
 * history and can be restored, a deleted one is gone for good, and both free the funds.
 * WHAT_HAPPENS_POINTS is `as const`, which keeps each icon name a literal type instead of a plain
 * string. CONTRIBUTIONS_TOOLTIP has lower-case keys, unlike its neighbours.
 */
export const SAVINGS_GOALS = {
  ACCOUNT_OVER_ALLOCATED: 'More is allocated to goals than this account holds.',
  ADD_GOAL_CONTRIBUTIONS: {
    TOOLTIP_TITLE: 'Use entire balance',
    TOOLTIP_USE_ENTIRE_BALANCE_TEXT: 'The goal follows the account’s whole balance.',
  },
  ADD_GOAL_SELECTION: { TITLE: 'What are you saving for?' },
  ADD_GOAL_TARGETS: { TITLE: 'Set a target', BUTTON_TITLE: 'Continue' },
  ALLOCATE_FUNDS: 'Allocate funds',
  ARCHIVE_CONFIRMATION: {
    CONFIRM: 'Archive',
    EMPTY_ALLOCATIONS: 'No funds are allocated to this goal.',
    FUNDS_HEADING: 'Funds that become available again',
    WHAT_HAPPENS_HEADING: 'What happens next',
    WHAT_HAPPENS_POINTS: [
      { icon: 'dollar-sign', text: 'Its funds become available for other goals.' },
      { icon: 'calendar', text: 'It leaves your budget after this month.' },
      { icon: 'list', text: 'Its history stays, and you can restore it at any time.' },
    ] as const,
  },
  AVAILABLE_FOR_GOALS: 'Available for goals',
  AVAILABLE_FOR_GOALS_TOOLTIP: 'The money in your goal accounts that isn’t allocated to a goal yet.',
  CONTRIBUTIONS_TOOLTIP: {
    title: 'Contributions',
    text: 'What you put toward your goals this month. A payment to a debt counts once “Pay down debt” is on in its transaction.',
  },
  CREATE: {
    CANCEL: {
      TITLE: 'Leave without saving?',
      // Several goals can be discarded at once, so the noun follows the count: 1 gives "Your new
      // goal will be discarded." and 2 gives "Your new goals will be discarded."
      DESCRIPTION: (count: number) => `Your new ${pluralize('goal', count)} will be discarded.`,
      // Labels the button that keeps the unsaved goals, the opposite of CONFIRM. It needs the same
      // count as DESCRIPTION, or the two would disagree about one goal or several.
      CANCEL: (count: number) => `Keep ${pluralize('goal', count)}`,
      CONFIRM: 'Discard',
    },
  },
  CUSTOM_CONTRIBUTIONS: {
    TITLE: 'Custom contributions',
    SUBTITLE: 'Your coming months have different amounts. What you change below replaces them.',
  },
  DASHBOARD_CARD: {
    EMPTY: {
      TITLE: 'Start your first goal',
      SUBTITLE: 'Give your savings a purpose and watch them grow.',
      BUTTON_TITLE: 'Add a goal',
    },
    NO_GOALS_ENABLED: {
      TITLE: 'No goals selected',
      SUBTITLE: 'Choose the goals that you want to see here.',
      BUTTON_TITLE: 'Choose goals',
    },
    WIDGET_SETTINGS: {
      // `inclusive` puts the number before the noun, so a limit of 3 reads "Choose up to 3 goals
      // to show on your dashboard." The limit itself is the caller's; this text doesn't enforce
      // it.
      DESCRIPTION: (maxCount: number) =>
        `Choose up to ${pluralize('goal', maxCount, { inclusive: true })} to show on your dashboard.`,
    },
  },
  DELETE_CONFIRMATION: {
    TITLE: 'Delete goal',
    DESCRIPTION: 'This goal and its history will be permanently removed. Its funds become available for other goals.',
  },
  EDIT_ACCOUNTS_MODAL: {
    PROMPT: 'Which accounts hold your savings?',
    DESCRIPTION_MOBILE: 'Money in these accounts can be allocated to your goals.',
    USE_ENTIRE_ACCOUNT_BALANCE_AND_GROWTH: 'Use the entire balance and its growth',
    EMPTY: {
      TITLE: 'No accounts for goals yet',
      SUBTITLE: 'Goals are saved in cash, investment and other asset accounts. Add one first.',
    },
  },
  EDIT_PAY_DOWN_ACCOUNTS_MODAL: {
    TITLE: 'Edit debt accounts',
    PROMPT: 'Which debts do you want to pay down?',
    DESCRIPTION: 'These accounts are included in your pay down plan.',
  },
  EDIT_PRIORITIES_BUTTON: 'Edit priorities',
  EMPTY_STATE: {
    TITLE: 'Save for what matters',
    SUBTITLE: 'Set a target, put money toward it and see when you’ll get there.',
    BUTTON_TITLE: 'Add a goal',
  },
  GOAL_ACCOUNTS_EMPTY: {
    TITLE: 'No funds allocated yet',
    SUBTITLE: 'The accounts that fund this goal will show up here.',
  },
  GOAL_ALLOCATION: {
    DELETE: {
      DESCRIPTION: 'This allocation will be removed and your goal’s balance updated.',
      CONFIRM: 'Delete allocation',
    },
    EMPTY: {
      TITLE: 'No funds to allocate',
      NOTE: 'Choose the accounts that hold your savings to allocate money from them.',
    },
    ERRORS: {
      AMOUNT_REQUIRED: 'Enter an amount',
      AMOUNT_TOO_LARGE_FOR_ACCOUNT: 'This is more than the account has available',
      AMOUNT_TOO_LARGE_FOR_ALLOCATION: 'This is more than the goal holds in this account',
      AMOUNT_TOO_LARGE_FOR_GOAL: 'This is more than the goal holds',
      DATE_IN_FUTURE: 'Choose today or an earlier day',
      DATE_REQUIRED: 'Choose a date',
      FROM_REQUIRED: 'Choose where the money comes from',
      GOAL_ARCHIVED: 'This goal is archived. Restore it first',
      TO_REQUIRED: 'Choose where the money goes',
    },
  },
  GOAL_DETAILS_CONTROLS: {
    EDIT: 'Edit goal',
    EDIT_ACCOUNTS: 'Edit accounts',
    ARCHIVE: 'Archive goal',
    UNARCHIVE: 'Restore goal',
  },
  GOAL_EVENTS_EMPTY: { TITLE: 'No activity yet', SUBTITLE: 'Contributions and withdrawals will show up here.' },
  GOAL_EVENT_TOOLTIPS: {
    CONTRIBUTION: 'Money that you added to this goal.',
    WITHDRAWAL: 'Money that you took out of this goal.',
    REBALANCE: 'An adjustment that keeps this goal in line with its account’s balance.',
  },
  INCLUDE_IN_BUDGET: {
    TITLE: 'Include in budget',
    SUBTITLE: 'Count this amount toward the goal’s contributions in your budget.',
  },
  MIGRATE: {
    CANCEL: {
      TITLE: 'Stop updating your goals?',
      DESCRIPTION: 'Your goals will stay as they are, and what you entered here will be lost.',
      CANCEL: 'Keep going',
      CONFIRM: 'Stop',
    },
    SAVINGS_TARGET: {
      TITLE: 'Review your targets',
      SUBTITLE: 'Check how much you want to save for each goal, and by when.',
    },
  },
  MONTHLY_CONTRIBUTIONS: {
    AMOUNT_NEEDED_TITLE: 'Amount needed',
    AMOUNT_NEEDED_DESCRIPTION: 'What you need to save each month to reach your target on time.',
    GENERAL_CONTRIBUTION_LABEL: 'General contribution',
    NO_CONTRIBUTIONS_FOR_MONTH: 'No contributions this month',
  },
  PRIORITIZE_MODAL: {
    PROMPT: 'Which goals come first?',
    DESCRIPTION: 'Drag your goals into order, with the most important at the top.',
  },
  TRANSACTION_RULE_LINKING: {
    EXPENSE_TRANSACTIONS_ERROR: 'A rule can’t link expenses to a goal. Choose other categories.',
    EXPENSE_TRANSACTIONS_NOTE: 'Transactions in expense categories are left out.',
    ACCOUNT_NOT_ELIGIBLE_ERROR: 'Choose a cash or investment account to link its transactions to a goal.',
    ACCOUNT_NOT_ELIGIBLE_WITH_CRYPTO_ERROR:
      'Choose a cash, investment or crypto account to link its transactions to a goal.',
  },
  TURN_OFF_ACCOUNT_MODAL: {
    // The account's name opens the sentence as it is given, so an empty name would leave the
    // prompt without a subject. DESCRIPTION continues from here, and its "it" is this account.
    PROMPT: (accountName: string) => `${accountName} holds money for your goals`,
    DESCRIPTION: 'Turning it off takes that money out of them. The money itself stays in the account.',
    LOSSES_TITLE: 'What each goal loses',
    CONFIRM: 'Turn off account',
    CANCEL: 'Keep using it',
  },
  DATE_PASSED: {
    TITLE: 'This goal’s date has passed',
    IN_BUDGET: 'Its monthly amount is still in your budget.',
    DESCRIPTION: 'Choose a new date to plan the rest, or archive the goal.',
    BUTTON: 'Choose a new date',
  },
  UNLINK_ACCOUNT: {
    TITLE: 'Leave the money in the goal?',
    // `amount` is a string because it goes in unchanged, so it has to carry its currency sign
    // already: "$200" and "Savings" give "The goal has $200 of Savings." The second sentence
    // offers two choices, and KEEP and RETURN label them in the same order.
    DESCRIPTION: (accountName: string, amount: string) =>
      `The goal has ${amount} of ${accountName}. It can keep that, or give back what the link has brought in.`,
    KEEP: 'Leave it in the goal',
    RETURN: 'Give it back',
  },
  WITHDRAW_FUNDS_FROM_GOAL: 'Withdraw funds',
};
