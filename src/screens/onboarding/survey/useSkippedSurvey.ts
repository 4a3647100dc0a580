import { noop } from 'es-toolkit';
import { useEffect, useRef } from 'react';
import { useQuery } from '@/lib/graphQl/useQuery';
import { useStableCallback } from '@/lib/hooks/useStableCallback';
import { layer } from '@/navigation/layer/commands';
import { onLayerEvent } from '@/navigation/layer/events';
import { makeLayoutComponentFromRoute, makeStackLayout } from '@/navigation/layouts';
import type { AnyRoute } from '@/navigation/route';
import { fromScreen } from '@/navigation/waitingRequests';
import { useDispatch, useSelector, useStore } from '@/state/hooks';
import { getTopRouteName } from '@/state/navigation/selectors';
import { getIsPrivacyMode } from '@/state/persistentUi/selectors';
import type { RootState } from '@/state/types';
import { getIsHouseholdOwner, getUserHasCompletedOnboarding } from '@/state/user/selectors';
import { updateUser } from '@/state/user/slice';
import { useTheme } from '@/theme/useTheme';
import {
  FinancialPrioritiesScreenRoute,
  OnboardingAttributionScreenRoute,
  ProfileRegisterScreenRoute,
} from '../routes';
import { GET_SURVEY_ANSWERS_QUERY } from './documents';
import { useCompleteOnboarding } from './useCompleteOnboarding';

const SURVEY_ID = 'skippedSurvey';

const isDue = (state: RootState) =>
  getIsHouseholdOwner(state) && !getUserHasCompletedOnboarding(state) && !getIsPrivacyMode(state);

/**
 * A sign-up that ended within its survey, as by a reload, leads to the app. There the rest is asked over the dashboard,
 * from the first question without an answer, until it has been answered or closed.
 */
export function useSkippedSurvey() {
  const theme = useTheme();
  const dispatch = useDispatch();
  const { getState } = useStore();
  const { completeOnboarding } = useCompleteOnboarding({ onError: noop });
  const wasAsked = useRef(false);

  function ask(route: AnyRoute, skipVerification: boolean) {
    const component = makeLayoutComponentFromRoute(route, { id: SURVEY_ID, theme, passProps: { skipVerification } });
    fromScreen(() => layer.showModal({ stack: makeStackLayout(component) }));
  }

  const finish = useStableCallback(() => {
    // The last answer has done so already.
    if (getUserHasCompletedOnboarding(getState())) return;
    dispatch(updateUser({ has_completed_onboarding: true }));
    completeOnboarding().catch(noop);
  });
  useEffect(() => onLayerEvent('modalDismissed', ({ componentId }) => componentId === SURVEY_ID && finish()), [finish]);

  useQuery(GET_SURVEY_ANSWERS_QUERY, {
    skip: !useSelector(isDue),
    onCompleted({ userOnboardingFinancialGoals, me }) {
      // The stored user may be older than the end of the survey, and a link may have led elsewhere.
      if (wasAsked.current || !isDue(getState()) || getTopRouteName(getState()) !== 'Dashboard') return;
      wasAsked.current = true;
      const hasName = !!me.name;
      if (userOnboardingFinancialGoals.length === 0) ask(FinancialPrioritiesScreenRoute, hasName);
      else if (!me.profile?.userReportedAttributionChannels?.length) ask(OnboardingAttributionScreenRoute, hasName);
      else if (!me.profile.collaboratesOnFinancesDetailed) ask(ProfileRegisterScreenRoute, hasName);
      else finish();
    },
  });
}
