/** Stands in place of a member's id when any member may do the review. */
export const ANYONE_VALUE = 'anyone';

/** The values are those that edits send. */
export const ReviewStatus = { NeedsReview: 'needs_review', Reviewed: 'reviewed' } as const;
export type ReviewStatus = (typeof ReviewStatus)[keyof typeof ReviewStatus];

export const REVIEW_STATUS_OPTIONS = [
  { value: ReviewStatus.NeedsReview, label: 'Needs review' },
  { value: ReviewStatus.Reviewed, label: 'Reviewed' },
];

/** A member's id may stand in this place too, for what that member is to review. */
export const TransactionsDropdownFilter = { All: 'all', NeedsReview: 'needs_review' } as const;
export type TransactionsDropdownFilter = (typeof TransactionsDropdownFilter)[keyof typeof TransactionsDropdownFilter];

export const DROPDOWN_FILTER_OPTIONS = [
  { value: TransactionsDropdownFilter.All, label: 'All' },
  { value: TransactionsDropdownFilter.NeedsReview, label: 'Needs review' },
];

/** "Needs review by Ada", "Reviewed", or nothing for an unknown status. */
export function getDescriptionForReviewStatus(
  status: string | null | undefined,
  name?: string | null,
  unassigned?: boolean | null,
): string {
  if (status === ReviewStatus.Reviewed) return 'Reviewed';
  if (status !== ReviewStatus.NeedsReview) return '';
  const reviewer = unassigned ? 'anyone' : name;
  return reviewer ? `Needs review by ${reviewer}` : 'Needs review';
}
