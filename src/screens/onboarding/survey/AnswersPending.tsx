import { InlineError } from '@/components/kit/feedback/InlineError';
import { LoadingArea } from '@/components/kit/feedback/LoadingArea';

type Props = { isLoadingInitialData: boolean; refetch: () => Promise<unknown> };

/** Stands in for a question's answers until they have loaded. */
export function AnswersPending({ isLoadingInitialData, refetch }: Props) {
  if (isLoadingInitialData) return <LoadingArea />;
  return <InlineError onRetry={refetch} />;
}
