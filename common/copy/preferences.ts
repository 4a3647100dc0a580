/*
 * Texts for the AI settings and for deleting the chats with the Assistant.
 */
import { pluralize } from '@common/lib/pluralize';

/**
 * The suffixes choose a variant: one for when financial agents are offered, one for when no model
 * is in use, whose words leave out AI. Without agents, the description is two strings with an icon
 * between them; with agents, it is one whole sentence and needs no icon.
 */
export const PREFERENCES = {
  AI_IN_QUORVAN: { LEARN_MORE: 'Learn more' },
  AI_OPT_OUT_SETTINGS: {
    SECTION_TITLE: 'AI features',
    SECTION_TITLE_WITH_FINANCIAL_AGENTS: 'AI features and advice',
    SECTION_DESCRIPTION_BEFORE_ICON: 'Features marked with',
    SECTION_DESCRIPTION_AFTER_ICON: 'use AI to answer questions and explain your finances.',
    SECTION_DESCRIPTION_AFTER_ICON_WITHOUT_MODEL: 'answer questions and explain your finances.',
    SECTION_DESCRIPTION_WITH_FINANCIAL_AGENTS:
      'Quorvan uses AI to answer questions, explain your finances and look for savings.',
    SECTION_DESCRIPTION_WITH_FINANCIAL_AGENTS_WITHOUT_MODEL:
      'Quorvan answers questions, explains your finances and looks for savings.',
    TOGGLE_TITLE: 'AI Assistant',
    TOGGLE_TITLE_WITH_FINANCIAL_AGENTS: 'Use AI features',
    TOGGLE_SUBTITLE: 'Turns the Assistant, insights and the Weekly Recap on for your whole household.',
    TOGGLE_SUBTITLE_WITH_FINANCIAL_AGENTS:
      'Turns the Assistant, insights, Found Money and the Weekly Recap on for your whole household.',
    DELETE_CHATS: {
      TITLE: 'Delete all chats',
      DESCRIPTION: 'Remove all of your conversations with the Assistant.',
      NOTE: 'This action cannot be undone.',
      BUTTON: 'Delete all chats',
      CONFIRM: 'Delete',
      // The inclusive option puts the number before the noun, so 1 gives "Deleted 1 chat" and 3
      // gives "Deleted 3 chats".
      SUCCESS: (count: number) => `Deleted ${pluralize('chat', count, { inclusive: true })}`,
      ERROR: "We couldn't delete your chats. Please try again.",
    },
  },
};
