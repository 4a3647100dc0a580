/** What a browser tells of its page and window; a phone's app has neither. */
export const readPageFacts = (): Record<string, string> => ({});
