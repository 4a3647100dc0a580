import { createContext, use } from 'react';

interface ReviewContextValue {
  /** The page that is being shown. */
  page?: { analyticsName?: string | null };
}

export const ReviewContext = createContext<ReviewContextValue>({});

export const useReviewContext = () => use(ReviewContext);
