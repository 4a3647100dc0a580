/** Holds where a language model answers: fixed rules learn nothing. */
export const LEARNING_MESSAGE = { message: 'Answers will improve over time based on your feedback', maxWidth: 300 };

/** What a person new to the assistant reads while it introduces itself, with the width that breaks each line well. */
export const ASSISTANT_WELCOME_MESSAGES = [
  { message: 'Nice to meet you!', maxWidth: 300 },
  { message: 'Explore spending trends, net worth changes, and more', maxWidth: 320 },
  { message: 'Ask anything confidently–your chats are protected and in your control', maxWidth: 346 },
  LEARNING_MESSAGE,
  { message: 'Ask anything about your money', maxWidth: 400 },
] as const;

/** Offered until the household has figures enough for prompts of its own. */
export const ASSISTANT_SMART_PROMPT_SUGGESTIONS = [
  { prompt: 'How much did I spend on coffee last month?' },
  { prompt: 'What are my biggest recent expenses?' },
  { prompt: 'How has my net worth changed over time?' },
  { prompt: 'Where am I spending more this year?' },
  { prompt: 'What’s a Traditional vs. a Roth IRA?' },
] as const;

/** What a person may say was wrong with an answer. */
export const NEGATIVE_FEEDBACK_OPTIONS = ['Inaccurate', 'Unhelpful'] as const;
