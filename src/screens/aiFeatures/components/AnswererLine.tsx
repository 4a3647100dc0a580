import { QelText } from '@/components/qel/QelText';
import { useQuery } from '@/lib/graphQl/useQuery';
import { Common_GetAssistantAnswererDocument } from '@common/generated/graphql';

/** Who writes the assistant's answers, and so who reads the questions. */
export function AnswererLine({ className }: { className?: string }) {
  const { data } = useQuery(Common_GetAssistantAnswererDocument);
  return (
    <QelText size="xs" color="secondary" className={className}>
      {/* The blank holds the line's place until the words come. */}
      {data ? `${data.assistantAnswerer}.` : ' '}
    </QelText>
  );
}
