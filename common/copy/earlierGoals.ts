/**
 * Wording for the earlier goals, from choosing and ranking them through amounts and accounts to
 * archiving or deleting. Savings and debt goals often have separate texts, as in SELECT_GOALS and
 * BALANCES.EMPTY, so a caller must know the kind of goal first. The two confirmations promise
 * different things: archiving keeps a goal's history, deleting loses it, and both free its
 * accounts. The icons are marked "as const" because they would otherwise widen to string and no
 * longer fit a type that lists icon names. The tooltip's text holds a blank line that shows only
 * where line breaks are kept.
 */
export const GOALS = {
  SELECT_GOALS: {
    TITLE: 'What are your goals for the future?',
    SUBTITLE:
      'Adding all of your goals will help you organize your priorities, accounts, and contributions. You can always adjust them later.',
    ASSET_GOALS_TITLE: 'Save up',
    ASSET_GOALS_SUBTITLE:
      'These goals can help you keep track of your progress as you save money for large purchases and important life events.',
    DEBT_GOALS_TITLE: 'Pay down',
    DEBT_GOALS_SUBTITLE:
      'These goals will help you keep track of your progress as you pay off different kinds of debt.',
  },
  RANK_GOALS: {
    TITLE: 'How do you want to prioritize your goals?',
    SUBTITLE: 'This will help determine what order to work on your goals.',
  },
  CUSTOMIZE_GOAL: { TITLE: 'Customize your goal' },
  TARGET_AMOUNTS: {
    TITLE: 'How much money do you want to save?',
    SUBTITLE: 'Setting targets for your goals can help you stay focused.',
    PLACEHOLDER: 'How much you want to save...',
  },
  STARTING_AMOUNTS: {
    TITLE: 'How much money do you want to pay off?',
    SUBTITLE: 'Setting targets for your goals can help you stay focused.',
  },
  MAP_ACCOUNTS: {
    TITLE: 'Which accounts do you want to use to track your goals?',
    SUBTITLE: 'Assign accounts to your goals to track your progress automatically as balances change.',
  },
  SELECT_ACCOUNTS: { TITLE: 'Assign your accounts' },
  EMPTY: {
    TITLE: 'Track the goals that matter most to you',
    SUBTITLE:
      'Use bank accounts to sync seamlessly with your goals. Create savings, debt and investment goals. Track your activity using transactions from your accounts.',
    BUTTON: 'Get started',
    OVERLAY_TITLE: 'Contribute and track progress towards your financial goals',
  },
  ARCHIVED: {
    TITLE: 'This goal has been archived',
    DESCRIPTION:
      'The history of the contributions and balances are still here but budgets and tracking are no longer on.',
  },
  ARCHIVE_CONFIRMATION: {
    TITLE: 'Archive goal',
    DESCRIPTION:
      'Archiving this goal will disconnect from the accounts you used, freeing them up for other goals. You can still look at this goal and its transaction history.',
  },
  DELETE_CONFIRMATION: {
    TITLE: 'Delete goal',
    DESCRIPTION:
      'Deleting this goal will disconnect it from the accounts you used, freeing them up for other goals. You will lose the history of this goal.',
  },
  CONTRIBUTIONS_TOOLTIP: {
    title: 'Contributions',
    text: 'Add transactions to your goal to track your contributions and spending.\n\nInvestment account contributions coming soon.',
  },
  MONTHLY_BUDGETS: {
    TITLE: 'How much do you currently allocate to each of your goals?',
    SUBTITLE: 'This amount will be added to your budget to help you track your progress.',
  },
  PRE_TAX_BUDGETS: {
    TITLE: 'How much of your pre-paycheck income do you want to contribute to your retirement savings each month?',
    SUBTITLE: 'This will be added to your goal to help you track your pre-paycheck contributions.',
  },
  LOADING_STEPS: ['Reviewing accounts', 'Building future budgets', 'Calculating timelines', 'Wrapping up'],
  MIGRATE_PROMPT: {
    TITLE: "What's new in goals",
    BUTTON: 'Get started',
    BULLET_POINTS: [
      {
        icon: 'list' as const,
        title: 'Now you can easily track savings, debt, and investment goals',
        description: 'Use the expanded list of goals to track and measure your progress on what matters most to you.',
      },
      {
        icon: 'trending-up' as const,
        title: 'Seamlessly sync your accounts with your goal balances',
        description:
          'Now you can assign multiple bank accounts to a goal and the balance of the goal will be kept in sync.',
      },
      {
        icon: 'link' as const,
        title: 'Track your savings contributions using your transactions',
        description: 'Link your savings transactions to goals. Investment and debt goal contributions coming soon!',
      },
    ],
  },
  DASHBOARD_CARD: {
    TITLE: 'Goals',
    // The number appears only from 2 up, because "Your top 1 priorities" would be wrong and a
    // count of 0 has nothing to number. So 0 and 1 both give "Your top priorities", while 3 gives
    // "Your top 3 priorities". This is a function among plain strings: a caller has to call it
    // with the count, and code that walks over these texts cannot treat each value as a string.
    SUBTITLE: (count: number) => (count > 1 ? `Your top ${count} priorities` : 'Your top priorities'),
    MIGRATE_PROMPT: {
      TITLE: 'The new goals experience is here!',
      SUBTITLE: 'Upgrade to the new Goals experience.',
      BUTTON_TITLE: "See what's new",
    },
    EMPTY: {
      TITLE: 'Start your first goal',
      SUBTITLE: 'Put your savings to work and start saving up for something great.',
      BUTTON_TITLE: 'Start a goal',
    },
  },
  ALLOCATE: {
    BANNER: 'Your balances have been updated, and can be used to reach your goals.',
    TITLE: 'How would you like to allocate the money in this account?',
  },
  BALANCES: {
    EMPTY: {
      ASSET: 'Track the progress of your savings goal by designating the accounts where you save.',
      DEBT: 'Track the progress of your debt goal by assigning the accounts where you make payments.',
    },
  },
};

/**
 * Stands apart from GOALS, so a screen that only removes a goal from the selection needs no more
 * than this. It words a failed removal, after which the goal is still there, hence the advice to
 * try again.
 */
export const SELECTED_GOALS = { DELETE_ERROR: "We couldn't remove this goal. Please try again." };
