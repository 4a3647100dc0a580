/*
 * Wording for the Weekly Recap: the dashboard widget, the opt-in and the walk through the recap
 * itself. Texts inside the walk are keyed by RecapModule, so the module being shown selects its
 * header and, where there is one, its title and description. The privacy wording and the closing
 * title are imported, which keeps them equal to the other places that use them.
 */
import { RecapModule } from '@common/generated/graphql';
import { WEEK_REVIEWED_MESSAGE } from '@common/rules/texts';

import { AI_PRIVACY_DISCLAIMER, AI_PRIVACY_POINT } from './assistant';

/**
 * Only the intro and the outro have an entry in MODULE_TITLE and MODULE_DESCRIPTION; the modules
 * between them have just a header, so a lookup there has to allow for no text. BUTTON_PREVIEW is
 * keyed by the module that the button leads to, not the one on screen: NET_WORTH holds "Next up:
 * net worth". FOLLOW_UP is a plain key in that same object and not a module, so do not loop over
 * its keys as if they were. The privacy point is the second of the opt-in's three bullets because
 * of its place in the array.
 */
export const RECAP = {
  WIDGET: {
    TITLE: 'Your Weekly Recap',
    DESCRIPTION: 'See how your net worth and spending changed last week, and see what’s coming up this week',
  },
  OPT_IN: {
    TITLE: 'Weekly Recap',
    BUTTON_TEXT: 'Continue',
    PRIVACY_DISCLAIMER: AI_PRIVACY_DISCLAIMER,
    BULLET_POINTS: [
      {
        title: 'Your weekly financial check-in',
        description: 'See what changed, what’s coming, and what to keep an eye on, with a quick, easy-to-read summary.',
      },
      AI_PRIVACY_POINT,
      {
        title: 'Recaps will improve over time',
        description:
          'We’re continuously improving our Weekly Recap. You can rate the insights provided with 👍 or 👎 to improve future summaries.',
      },
    ],
  },
  FLOW: {
    ERROR: {
      TITLE: 'No recap available',
      DESCRIPTION: 'We couldn’t generate a recap for last week. Please try again later.',
    },
    /** While the next file or login is awaited. */
    NOTHING_KNOWN: 'Nothing is known of last week yet. Your recap comes with the next file or login.',
    /** While the household has AI features off. */
    SWITCHED_OFF: 'The Weekly Recap needs AI features, which are off for your household.',
    LOADING: {
      DESCRIPTION: 'Feel free to close this page and we’ll let you know when your recap is ready',
      MESSAGES: [
        'This might take a moment',
        'Analyzing your net worth',
        'Gathering your spending data',
        'Looking for upcoming charges',
        'Building your weekly recap',
      ],
    },
    MODULE_HEADER: {
      [RecapModule.INTRO]: 'Overview',
      [RecapModule.NET_WORTH]: 'Net worth',
      [RecapModule.SPENDING]: 'Spending',
      [RecapModule.RECURRING]: 'Recurring',
      [RecapModule.OUTRO]: 'That’s a wrap',
    },
    MODULE_TITLE: {
      [RecapModule.INTRO]: 'Your weekly recap is ready to review',
      [RecapModule.OUTRO]: WEEK_REVIEWED_MESSAGE,
    },
    MODULE_DESCRIPTION: {
      [RecapModule.INTRO]:
        'We’ve analyzed your finances over the last week, and we’ve pulled together the top insights to get you up to speed. Here’s what we’ll walk you through in depth...',
      [RecapModule.OUTRO]:
        'Weekly check-ins help you spot trends and stay proactive with your money. Patterns can shift week to week but keep checking in and see real progress over time!',
    },
    BUTTON_PREVIEW: {
      [RecapModule.INTRO]: 'Check it out',
      [RecapModule.NET_WORTH]: 'Next up: net worth',
      [RecapModule.SPENDING]: 'Next up: spending',
      [RecapModule.RECURRING]: 'Next up: upcoming transactions',
      [RecapModule.OUTRO]: 'Finish reviewing your recap',
      FOLLOW_UP: 'Ask follow up questions',
    },
    ACCURACY_DISCLAIMER:
      'Note: Your recap reflects your connected accounts, transaction categorization, and recurring items. If anything looks off, you can review and adjust ahead of next week’s recap.',
    ORIGIN: 'Its words and figures come from fixed rules, not from an AI model.',
  },
};
