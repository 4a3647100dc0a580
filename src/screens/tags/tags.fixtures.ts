/**
 * Five sample tags for stories and tests, in list order; some of those rely on details here, such
 * as 'tag-1' being 'Vacation'.
 */
export const SAMPLE_TAGS = [
  { id: 'tag-1', name: 'Vacation', color: '#1FB6FF', order: 0, transactionCount: 12 },
  { id: 'tag-2', name: 'Reimbursable', color: '#13CE66', order: 1, transactionCount: 4 },
  { id: 'tag-3', name: 'Tax Deductible', color: '#FF7849', order: 2, transactionCount: 27 },
  { id: 'tag-4', name: 'Subscriptions', color: '#7E5BEF', order: 3, transactionCount: 8 },
  { id: 'tag-5', name: 'Business', color: '#FFC82C', order: 4, transactionCount: 0 },
];
