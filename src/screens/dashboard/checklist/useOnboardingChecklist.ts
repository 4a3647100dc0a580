/*
 * Joins the checklist query and the business entities into one result: items, summary, names, load
 * state and a common refetch. Both sources have to arrive before loading ends, while only the
 * checklist query can make the whole fail.
 */
import { useQuery } from '@/lib/graphQl/useQuery';
import { useBusinessEntities } from '@/screens/businessEntities/shared/useBusinessEntities';
import { getCollaboratesWithPartnerFromFinancesDetailedValue } from '@/screens/onboarding/collaboration';
import { Common_OnboardingChecklistDocument } from '@common/generated/graphql';
import { getChecklistItems, summarizeChecklist, type ChecklistOptions } from './checklist';

export const ONBOARDING_CHECKLIST_QUERY_NAME = 'Common_OnboardingChecklist';

/** A new household's first steps, each ticked off by what the server knows. */
export function useOnboardingChecklist(options?: ChecklistOptions) {
  const { data, error, isLoadingInitialData, refetch } = useQuery(Common_OnboardingChecklistDocument);
  const businesses = useBusinessEntities();

  const me = data?.me;
  // Spreading undefined is harmless, so before the answer there is already a list with nothing
  // ticked. The card uses it to size its skeleton.
  const items = getChecklistItems({ ...data, hasBusiness: businesses.businessEntities.length > 0 }, options);
  // Falls back to the first word of the full name, so "Alex Morgan" becomes "Alex". An empty
  // result turns into undefined.
  const displayName = me?.displayName || me?.name.split(' ')[0] || undefined;

  return {
    items,
    title: 'Getting Started',
    ...summarizeChecklist(items, displayName),
    displayName,
    userId: me?.id,
    collaboratesWithPartner: getCollaboratesWithPartnerFromFinancesDetailedValue(
      me?.profile.collaboratesOnFinancesDetailed,
    ),
    isLoadingInitialData: isLoadingInitialData || businesses.isLoadingInitialData,
    /** There is nothing to tick the steps off by. */
    hasFailed: !!error && !data,
    // Resolves when both requests have ended, even if one fails, so a refresh isn't cut short by
    // the first error.
    refetch: () => Promise.allSettled([refetch(), businesses.refetch()]),
  };
}
