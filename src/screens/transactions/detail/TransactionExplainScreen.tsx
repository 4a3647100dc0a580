/*
 * Shows a description that the caller passes in, above an explanation that is fetched by the
 * transaction's id. The query runs inside the lower section, so the description can be read at
 * once while that section goes from a spinner to Markdown or an error banner.
 */
import type { PropsWithChildren } from 'react';
import { View } from 'react-native';
import { Banner } from '@/components/kit/feedback/Banner';
import { Screen } from '@/components/kit/layout/Screen';
import { ScrollView } from '@/components/kit/layout/ScrollView';
import { Markdown } from '@/components/kit/text/Markdown';
import { QelSpinner } from '@/components/qel/QelSpinner';
import { QelText } from '@/components/qel/QelText';
import { useQuery } from '@/lib/graphQl/useQuery';
import { TRANSACTION_EXPLAIN_QUERY } from './documents';

function Section({ title, children }: PropsWithChildren<{ title: string }>) {
  return (
    <View className="gap-xs">
      <QelText role="heading" aria-level={4} size="sm" weight="medium" color="secondary">
        {title}
      </QelText>
      {children}
    </View>
  );
}

function Explanation({ transactionId }: { transactionId: string }) {
  const { data, isLoadingInitialData } = useQuery(TRANSACTION_EXPLAIN_QUERY, { variables: { id: transactionId } });
  const explanation = data?.explainTransaction?.explanation;

  // Has to come before the next check: during the first load the explanation is `undefined` as
  // well, and the error would show too early.
  if (isLoadingInitialData) return <QelSpinner className="self-center p-xl" />;
  // The optional chain turns both missing data and a null `explainTransaction` into `undefined`,
  // so one check covers a failed request and an answer without a result.
  if (explanation === undefined) return <Banner type="error">Oops! Failed to generate an explanation.</Banner>;
  return <Markdown>{explanation}</Markdown>;
}

export function TransactionExplainScreen({
  transactionId,
  description,
}: {
  transactionId: string;
  description: string;
}) {
  return (
    <Screen backgroundColor="background.primary">
      <ScrollView contentContainerClassName="w-full max-w-[608px] gap-xl self-center p-xl">
        <Section title="Original Transaction">
          <QelText selectable>{description}</QelText>
        </Section>
        <Section title="Explanation">
          <Explanation transactionId={transactionId} />
        </Section>
      </ScrollView>
    </Screen>
  );
}
