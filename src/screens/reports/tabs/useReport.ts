import type { ApolloClient, DocumentNode, OperationVariables, TypedDocumentNode } from '@apollo/client';
import { useApolloClient } from '@apollo/client/react';
import { isEqual } from 'es-toolkit';
import { Kind } from 'graphql';
import { useEffect, useState } from 'react';
import { objToKey } from '@/lib/graphQl/objToKey';
import type { Topic } from '@common/rules/topics';
import { useShowEmptyState } from '@/lib/hooks/useShowEmptyState';
import { useMockableQuery } from '@/lib/placeholder/useMockableQuery';
import { useReloadOn } from '@/navigation/useReloadOn';

interface Answer<TData, TVariables> {
  data: TData;
  /** What was asked. While another report loads, the one before is still shown. */
  variables: TVariables;
}

/** What a report sums up or is grouped by. */
const REPORT_TOPICS: readonly Topic[] = ['transactions', 'categories', 'merchants', 'businesses', 'budget'];

const KEPT_ANSWERS = 24;

const answersByClient = new WeakMap<ApolloClient, Map<string, unknown>>();

function getAnswers(client: ApolloClient) {
  const known = answersByClient.get(client);
  if (known) return known;
  const answers = new Map<string, unknown>();
  answersByClient.set(client, answers);
  client.onClearStore(() => Promise.resolve(answers.clear()));
  return answers;
}

function keep(answers: Map<string, unknown>, key: string, data: unknown) {
  answers.delete(key);
  answers.set(key, data);
  const [oldest] = answers.keys();
  if (answers.size > KEPT_ANSWERS && oldest !== undefined) answers.delete(oldest);
}

const getOperationName = ({ definitions }: DocumentNode) =>
  definitions.find((definition) => definition.kind === Kind.OPERATION_DEFINITION)?.name?.value;

/**
 * Asks for a report, and again when something that it sums up has changed. Its thousands of rows would hold up the
 * normalised cache, so the last answers are kept here as they came: a tab or grouping seen before shows at once.
 * For a household without accounts it answers from samples.
 */
export function useReport<TData, TVariables extends OperationVariables>(
  document: TypedDocumentNode<TData, TVariables>,
  variables: NoInfer<TVariables>,
  { skip = false }: { skip?: boolean } = {},
) {
  const answers = getAnswers(useApolloClient());
  const [showsSamples] = useShowEmptyState();
  const query = useMockableQuery(document, showsSamples, { variables, skip, fetchPolicy: 'no-cache' });
  const fresh = query.isDataAvailable && !skip ? query.data : undefined;

  const key = objToKey({ name: getOperationName(document), variables });
  useEffect(() => {
    if (fresh && !showsSamples) keep(answers, key, fresh);
  }, [answers, key, fresh, showsSamples]);

  const source = fresh ?? (showsSamples || skip ? undefined : (answers.get(key) as TData | undefined));
  const [latest, setLatest] = useState<{ source: TData; answer: Answer<TData, TVariables> }>();
  if (source && source !== latest?.source) {
    // A reload that brings nothing new must not draw the chart afresh.
    const answer = { data: source, variables };
    setLatest({ source, answer: latest && isEqual(latest.answer, answer) ? latest.answer : answer });
  }

  const hasFailed = Boolean(query.error) && !source;
  useReloadOn(REPORT_TOPICS, () => !skip && query.refetch());

  return {
    /** The report with its variables, or the one before while another loads. Nothing after a failure. */
    answer: hasFailed ? undefined : latest?.answer,
    isCurrent: Boolean(source),
    /** There is nothing to show yet. */
    isLoading: !latest && !hasFailed,
    hasFailed,
    refetch: query.refetch,
  };
}
