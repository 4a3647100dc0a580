/**
 * Holds the texts about budgets: the tooltips of the flexible budget, the rollover settings, the
 * guided set-up and the choice of which months a change applies to. Most entries are finished
 * strings, but those that depend on amounts or on the person are functions, which a screen has to
 * call before it shows them. In the set-up, `isExistingUser` chooses between wording for someone
 * who already has a budget and someone who is starting out.
 */
const SORT_YOUR_CATEGORIES =
  'Sort each of your expense categories into a Fixed, Non-Monthly, or Flexible bucket. We got you started by sorting each category into its most common bucket. You can change that as you need to.';

/**
 * Takes its arguments in two steps: the subject is fixed while `BUDGET` is built, and the screen
 * passes `isExistingUser` later. For 'income' and false it gives "Here's what we suggest for your
 * income. Adjust anything that looks off." For true the subject is dropped, so each step that uses
 * it reads "We filled these in from your current budget. Adjust anything that looks off." The full
 * stop after the first sentence belongs to the template, so neither variant may bring its own.
 */
const describeSuggestion = (subject: string) => (isExistingUser: boolean) =>
  `${isExistingUser ? 'We filled these in from your current budget' : `Here's what we suggest for your ${subject}`}. Adjust anything that looks off.`;

/**
 * The rollover rules are worded twice, in `ROLLOVER_SETTINGS` and in `ROLLOVER`, so a change to
 * how rollover works has to be made in both. The strings aren't all plain text either: the flex
 * introduction marks bold with `**`, and the description for accounts contains a line break.
 */
export const BUDGET = {
  FLEXIBLE_BUDGET: {
    TOOLTIP_TITLE: 'Unallocated Flexible Budget',
    TOOLTIP_TEXT:
      'This number tracks the difference between the Flexible budget value, and the sum of the underlying category values.',
  },
  FLEXIBLE_BUDGET_EXCEEDED: {
    TOOLTIP_TITLE: 'Budget Exceeded',
    TOOLTIP_BUTTON_TEXT: 'Tap here to set your flex budget to the sum of your category budgets.',
    // Expects amounts already formatted, with the flexible budget first, although the sentence
    // mentions it last. Both are strings, so the compiler won't notice a swap. Given '$500' and
    // '$620', it reads "Your category budgets ($620) are greater than your Flexible budget
    // ($500)." Nothing is compared here: the caller must show it only when that is true.
    TOOLTIP_TEXT: (flexibleBudget: string, categoryBudgets: string) =>
      `Your category budgets (${categoryBudgets}) are greater than your Flexible budget (${flexibleBudget}).`,
  },
  ROLLOVER_SETTINGS: {
    STARTING_MONTH_DESCRIPTION:
      'Your rollover balance will start carrying over from this month onward. Any excess budget amounts from before this date will not rollover.',
    STARTING_BALANCE_DESCRIPTION:
      'You can start with a pre-allocated balance which will start with the amount you enter above, and accrue going forward from the starting month.',
    FREQUENCY_DESCRIPTION: 'Choose how often you expect expenses to happen in this category.',
    TARGET_AMOUNT_DESCRIPTION: 'Choose how much you want to spend per frequency on this category.',
  },
  ONBOARDING: {
    ACCOUNTS: {
      TITLE: 'Confirm that your primary accounts are connected',
      DESCRIPTION:
        "We calculate your budget defaults based on your historical income and spending.\n Make sure all your accounts are connected, or add them now if you're just getting started.",
    },
    INCOME: { TITLE: 'Does this look right for your monthly income?', DESCRIPTION: describeSuggestion('income') },
    METHOD: {
      // Here the title depends on the person as well, unlike in the other steps. Pass it the same
      // flag as the description, or the two will address different people.
      TITLE: (isExistingUser: boolean) =>
        isExistingUser ? 'Two different ways to track your money' : "Decide how you'd like to budget",
      // Only the first variant speaks of switching back to category budgeting, which makes sense
      // just for someone who already budgets. A newcomer has nothing to go back to and reads about
      // choosing instead.
      DESCRIPTION: (isExistingUser: boolean) =>
        isExistingUser
          ? 'Try flex budgeting if you’re looking for a simpler way to track your money. You can switch back to category budgeting whenever you want.'
          : 'Choose the method that will work best for your lifestyle. You can always switch later.',
    },
    FLEX_INTRODUCTION: {
      TITLE: 'How flex budgeting works',
      DESCRIPTION:
        "In the next step, you'll describe each of your expense categories as either Fixed, Non-Monthly, or Flexible. This lets you focus on tracking one number -- your **flexible number** -- throughout the month.",
    },
    EXPENSES: { TITLE: 'Does this look right for your monthly expenses?', DESCRIPTION: describeSuggestion('expenses') },
    FIXED_EXPENSES: {
      TITLE: 'Does this look right for your fixed expenses?',
      DESCRIPTION: describeSuggestion('fixed expenses'),
    },
    NON_MONTHLY_EXPENSES: {
      TITLE: 'Tell us more about your non-monthly expenses',
      DESCRIPTION:
        "We'll help you plan for infrequent big expenses to avoid surprises throughout the year. If you don't spend the full amount in a month, we'll roll that budget into future months.",
      TOOLTIP_FREQUENCY: 'Choose how often you expect expenses to happen in each category.',
      TOOLTIP_TARGET_AMOUNT: 'Choose how much you want to spend per frequency on each category.',
    },
    FLEXIBLE_EXPENSES: {
      TITLE: 'Does this look right for your flexible expenses?',
      DESCRIPTION: describeSuggestion('flexible expenses'),
    },
    SELECT_VARIABILITIES: {
      TITLE: 'Tell us about your expenses',
      DESCRIPTION: SORT_YOUR_CATEGORIES,
      DESCRIPTION_NO_LINK: SORT_YOUR_CATEGORIES,
    },
    SUCCESS: {
      TITLE: "You're all set!",
      DESCRIPTION:
        "Here's a high-level summary of how your budget shakes out right now. You can adjust it every month, whenever you need to.",
    },
  },
  ROLLOVER: {
    TOGGLE: {
      LABEL: 'Make your Flexible budget a rollover',
      DESCRIPTION: 'Every month, the remaining balance on your Flexible budget will roll over to the next month.',
    },
    STARTING_BALANCE: {
      LABEL: 'Starting balance',
      DESCRIPTION:
        'Your rollover balance will start with the amount you enter above and accrue going forward from the starting month.',
    },
    STARTING_MONTH: {
      LABEL: 'Starting month',
      DESCRIPTION:
        'Your rollover balance will start carrying over from this month onward. Any excess budget amounts from previous months will not roll over.',
    },
  },
  CHANGE_OPTIONS: {
    THIS_MONTH: {
      LABEL: 'This month only',
      DESCRIPTION:
        "Your budget changes will only apply to the month you're editing. You can override this each time you change a budget to apply to all future months.",
    },
    ALL_FUTURE_MONTHS: {
      LABEL: 'All future months',
      DESCRIPTION:
        "Your budget changes will apply to the month you're editing and all future months by default. You can uncheck this setting each time you modify a budget.",
    },
  },
};
