import { camelCase, omit } from 'es-toolkit';
import { useState } from 'react';
import { useQueryWithCacheExpiration } from '@/lib/graphQl/useQueryWithCacheExpiration';
import {
  ContactSupportFormType,
  Web_GetContactSupportFormDataDocument,
  type ContactSupportReason,
  type ContactSupportTopic,
} from '@common/generated/graphql';
import type { Maybe } from '@common/lib/guards';

/** The fields that a reason needs besides the usual ones. */
export type RequiredFields = Partial<Record<string, true>>;

type Fields<Value> = Maybe<readonly { id: string; value: Value; label: string }[]>;

const toOptions = <Value>(fields: Fields<Value>) => fields?.map((field) => omit(field, ['id'])) ?? [];

const parseRequiredFieldsForReason = (names: Maybe<readonly string[]>): RequiredFields =>
  Object.fromEntries((names ?? []).map((name) => [camelCase(name), true as const]));

type Choice = { formType?: ContactSupportFormType; topic?: ContactSupportTopic; reason?: ContactSupportReason };

/** The lists of the form, as the server has them for the chosen topic and reason. */
export function useSupportFormOptions({ formType = ContactSupportFormType.PRIMARY, topic, reason }: Choice) {
  const { data, isDataAvailable, isLoadingInitialData, error, refetch } = useQueryWithCacheExpiration(
    Web_GetContactSupportFormDataDocument,
    { variables: { formType, topic: topic || null, reason: reason || null }, cacheExpiration: { hours: 1 } },
  );
  const form = data?.contactFormData;

  // While an answer is on its way, `data` is the last one, whose reasons may be another topic's.
  const [known, setKnown] = useState<{ topic?: ContactSupportTopic; reasons?: typeof form }>({});
  if (isDataAvailable && known.reasons !== form) setKnown({ topic, reasons: form });

  const hasReasons = known.topic === topic;

  return {
    topicOptions: toOptions(form?.topics),
    reasonOptions: hasReasons ? toOptions(known.reasons?.reasonsForTopic) : [],
    impactOptions: toOptions(form?.impacts),
    requiredFields: parseRequiredFieldsForReason(reason ? form?.requiredFieldsForReason : []),
    isLoadingInitialData,
    isLoadingReasons: !hasReasons,
    error: form && hasReasons ? undefined : error,
    refetch,
  };
}
