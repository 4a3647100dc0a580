/*
 * Shows one milestone, or leaves by itself when there is none to show. Event data from the opener
 * is used if it parses; otherwise the activity is queried by its id and parsed the same way. Until
 * both the flag and the milestone are there, an empty screen stands in.
 */
import { useEffect, useEffectEvent } from 'react';
import { Screen } from '@/components/kit/layout/Screen';
import { QelToast } from '@/components/qel/QelToast';
import { useToast } from '@/components/qel/useToast';
import { gql } from '@/lib/graphQl/gql';
import { useQuery } from '@/lib/graphQl/useQuery';
import { useNavigation } from '@/navigation/useNavigation';
import { useIsMilestoneExperienceEnabled } from '@/screens/notifications/useIsMilestoneExperienceEnabled';
import { MilestoneCard } from './MilestoneCard';
import { parseMilestoneEventData } from './milestoneContent';

export const GET_MILESTONE_ACTIVITY = gql(`
  query Mobile_GetMilestoneActivity($id: ID!) {
    activityEvent(id: $id) {
      id
      eventData
    }
  }
`);

interface Props {
  activityId: string;
  /** Saves the request, when the opener has it already. */
  eventData?: unknown;
}

export function NetWorthMilestoneScreen({ activityId, eventData }: Props) {
  const { goBack } = useNavigation();
  const toast = useToast(QelToast, { timeout: 3000 });
  const { isReady, isEnabled } = useIsMilestoneExperienceEnabled();

  // Data that is passed but isn't a milestone gives null here, and the request is sent after all.
  const given = parseMilestoneEventData(eventData);
  const { data, error, isNetworkRequestInFlight } = useQuery(GET_MILESTONE_ACTIVITY, {
    variables: { id: activityId },
    skip: !!given,
  });
  const milestone = given ?? parseMilestoneEventData(data?.activityEvent?.eventData);
  // A disabled experiment counts only once the flag is ready, and a missing milestone only once no
  // request is running, so the screen doesn't close while either is pending.
  const hasNothingToShow = (isReady && !isEnabled) || (!milestone && !isNetworkRequestInFlight);

  // An effect event reads the latest error and milestone without being a dependency, so the effect
  // runs again only when hasNothingToShow changes.
  const leave = useEffectEvent(() => {
    if (error && !milestone) toast.open({ variant: 'error', title: 'Could not load milestone' });
    goBack();
  });
  useEffect(() => {
    if (hasNothingToShow) leave();
  }, [hasNothingToShow]);

  if (!milestone || !isReady || !isEnabled) return <Screen />;
  return <MilestoneCard eventData={milestone} onDismiss={() => goBack()} />;
}
