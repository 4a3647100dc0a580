/*
 * Decides what the recap modal shows, from the consent query, the recap in the store and its
 * error. Generation is allowed only once the household's switch is on and the member has opted in.
 * When both hold and a recap exists, the pages take over the whole screen; until then a plain bar
 * stands above a single state, such as loading, opt-in or failure.
 */
import { Empty } from '@/components/kit/feedback/Empty';
import { ErrorScreen } from '@/components/kit/feedback/ErrorScreen';
import { LoadingArea } from '@/components/kit/feedback/LoadingArea';
import { Screen } from '@/components/kit/layout/Screen';
import { gql } from '@/lib/graphQl/gql';
import { useQuery } from '@/lib/graphQl/useQuery';
import { useModalLabel } from '@/navigation/useModalLabel';
import { useNavigation } from '@/navigation/useNavigation';
import { useReloadOn } from '@/navigation/useReloadOn';
import { AiOptInCard } from '@/screens/aiFeatures/components/AiOptInCard';
import { PreferencesAISettingsScreenRoute } from '@/screens/aiFeatures/routes';
import { useSelector } from '@/state/hooks';
import { getRecapError } from '@/state/recap/selectors';
import { ASSISTANT } from '@common/copy/assistant';
import { RECAP } from '@common/copy/recap';
import { useGenerateWeeklyRecap } from '../useGenerateWeeklyRecap';
import { useHasRecap } from '../useHasRecap';
import { RecapBar } from './RecapBar';
import { RecapLoadingView } from './RecapLoadingView';
import { RecapPages } from './RecapPages';

const { ERROR, NOTHING_KNOWN, SWITCHED_OFF } = RECAP.FLOW;

export const GET_RECAP_CONSENT = gql(`
  query Mobile_GetRecapConsent {
    me {
      id
      profile {
        id
        aiAssistantOptedInAt
      }
    }
    householdPreferences {
      id
      aiAssistantEnabled
    }
  }
`);

export interface RecapFlowModalProps {
  /** For the analytics of screens. */
  source: string;
  /**
   * Handed on to the pages unchanged; the modal doesn't close itself around it.
   */
  onFollowUpPressed: () => void;
}

/** The last week told back, once the member has agreed to it. */
export function RecapFlowModal({ onFollowUpPressed }: RecapFlowModalProps) {
  const { push } = useNavigation();
  const { data, error, refetch } = useQuery(GET_RECAP_CONSENT);
  // Lets a change to the household, such as the AI switch, reach a flow that is already open.
  useReloadOn(['household'], refetch);
  useModalLabel(RECAP.OPT_IN.TITLE);
  // Counts as off until the answer arrives, so nothing is generated on a guess.
  const isEnabled = data?.householdPreferences?.aiAssistantEnabled ?? false;
  // Only the presence of the date matters, not its value.
  const hasOptedIn = Boolean(data?.me?.profile?.aiAssistantOptedInAt);
  // Hooks must run on every draw, so the condition is passed in instead of wrapped around the
  // call.
  const { recap, retry } = useGenerateWeeklyRecap(isEnabled && hasOptedIn);
  const recapError = useSelector(getRecapError);
  const hasRecap = useHasRecap({ skip: !isEnabled });

  // The order matters: each check relies on the ones before it having been passed.
  function drawState() {
    // Data is looked at first, so an error replaces the screen only when there is nothing to show.
    if (!data) return error ? <ErrorScreen screenError={{ onRetry: refetch }} /> : <LoadingArea />;
    if (!isEnabled) {
      return (
        <Empty
          icon="sparkles"
          title={ERROR.TITLE}
          subtitle={SWITCHED_OFF}
          buttonTitle={ASSISTANT.DISABLED_STATE.BUTTON}
          onPressButton={() => push(PreferencesAISettingsScreenRoute)}
        />
      );
    }
    // Comes after the switch, so a member isn't asked to agree to something the household has
    // turned off.
    if (!hasOptedIn) return <AiOptInCard variant="recap" />;
    // No error means still waiting, which also covers the moment before generation has begun.
    if (!recapError) return <RecapLoadingView />;
    if (!hasRecap) return <Empty icon="sparkles" title={ERROR.TITLE} subtitle={NOTHING_KNOWN} />;
    return (
      <Empty
        icon="sparkles"
        title={ERROR.TITLE}
        subtitle={ERROR.DESCRIPTION}
        buttonTitle="Try again"
        onPressButton={retry}
      />
    );
  }

  // A recap is preferred to an error, so a failure left in the store can't hide one that can be
  // read.
  return (
    <Screen>
      {isEnabled && hasOptedIn && recap ? (
        <RecapPages recap={recap} onFollowUpPressed={onFollowUpPressed} />
      ) : (
        <>
          <RecapBar />
          {drawState()}
        </>
      )}
    </Screen>
  );
}
