/*
 * Wording for assigning a transaction's review and for telling who did it.
 */
import type { Maybe } from '@common/lib/guards';

export const NEEDS_REVIEW_BY = {
  ANYONE_OPTION: 'Anyone',
  PICKER_TITLE: 'Needs review by...',
  MARK_AS_REVIEWED: 'Mark as reviewed',
  MARK_AS_NEEDS_REVIEW: 'Mark as needs review',
  // Without a name, null or empty, the review is credited to a transaction rule.
  REVIEWED_LABEL: (name: Maybe<string>, date: string) => `Reviewed by ${name || 'a transaction rule'} on ${date}`,
};
