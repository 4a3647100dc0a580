import { noop } from 'es-toolkit';
import { InlineError } from '@/components/kit/InlineError';
import { LoadingArea } from '@/components/kit/LoadingArea';
import { QelButton } from '@/components/qel/QelButton';

type Props = { isLoadingInitialData: boolean; refetch: () => Promise<unknown> };

/** Stands in for a question's answers until they have loaded. */
export function AnswersPending({ isLoadingInitialData, refetch }: Props) {
  if (isLoadingInitialData) return <LoadingArea />;
  return (
    <InlineError>
      <QelButton className="mt-sm" onPress={() => void refetch().catch(noop)}>
        Try again
      </QelButton>
    </InlineError>
  );
}
