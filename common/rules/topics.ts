/** Kinds of records. Whoever shows them, or sums them up, reloads when one changes. */
export const TOPICS = [
  'accounts',
  'advice',
  'assistant',
  'budget',
  'businesses',
  'categories',
  'credit',
  'goals',
  'household',
  'institutions',
  'investments',
  'merchants',
  'notifications',
  'receipts',
  'recurring',
  'reports',
  'reviews',
  'rules',
  'tags',
  'transactions',
] as const;

export type Topic = (typeof TOPICS)[number];
