/**
 * Holds the texts that introduce account ownership: a banner, an invitation note, the onboarding
 * steps and a walkthrough. The icon names are `as const`, so each keeps its literal type and can
 * be passed where only certain names are accepted; without it they would widen to string. BENEFITS
 * and INTRO are objects with named entries, not arrays, so a new entry needs a key of its own. The
 * banner and STEP_1 carry the same title as two separate strings, so a change to one has to be
 * repeated in the other.
 */
export const SHARED_VIEWS = {
  BANNER: {
    TITLE: 'Yours, mine and ours',
    SUBTITLE: 'Give each account an owner to see your money together or apart.',
    GET_STARTED_BUTTON: 'Get started',
  },
  MEMBER_SETTINGS: {
    INVITE_MEMBER: {
      POST_ACCEPTANCE_DESCRIPTION: 'After they join, you can choose who owns each account and transaction.',
    },
  },
  ONBOARDING: {
    ACCOUNTS: {
      TITLE: 'Who owns each account?',
      DESCRIPTION: 'Choose a member for personal accounts and leave joint ones as shared.',
      NOTE: 'Everyone in your household can still see every account.',
      BUTTON: 'Save owners',
    },
    SUCCESS: {
      LOADING_TITLE: 'Setting up your views...',
      COMPLETE_TITLE: 'You’re all set!',
      BUTTON: 'Done',
      BENEFITS: {
        ACCOUNTS: {
          TITLE: 'Accounts',
          ICON: 'layers' as const,
          DESCRIPTION: 'See net worth for one of you or for the whole household.',
        },
        TRANSACTIONS: {
          TITLE: 'Transactions',
          ICON: 'credit-card' as const,
          DESCRIPTION: 'Transactions take their account’s owner, and you can change any of them.',
        },
        REPORTS: {
          TITLE: 'Reports',
          ICON: 'pie-chart' as const,
          DESCRIPTION: 'Filter spending and income by owner.',
        },
      },
    },
  },
  WALKTHROUGH: {
    INTRO: {
      STEP_1: {
        TITLE: 'Yours, mine and ours',
        DESCRIPTION: 'Mark each account as personal or shared.',
      },
      STEP_2: {
        TITLE: 'Know who spent what',
        DESCRIPTION: 'Every transaction shows its owner at a glance.',
      },
      STEP_3: {
        TITLE: 'Switch views in a tap',
        DESCRIPTION: 'Look at your own money or at the whole household’s.',
      },
    },
  },
};
