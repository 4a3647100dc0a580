/*
 * Shows the points a member consents to and a button that stores the consent in their profile. Who
 * answers decides the words: a local answerer changes both the points and the disclaimer, and puts
 * its name among the points instead of on a line above the button. The query for it therefore has
 * to finish its first load before any text appears. A stored consent leads on to the caller, a
 * failed one to an alert.
 */
import { View } from 'react-native';
import { PrimaryButton } from '@/components/kit/buttons/PrimaryButton';
import { ScrollView } from '@/components/kit/layout/ScrollView';
import { Markdown } from '@/components/kit/text/Markdown';
import { QelSkeleton } from '@/components/qel/QelSkeleton';
import { QelText } from '@/components/qel/QelText';
import { alertFailedWrite } from '@/lib/errors/alerts';
import { useQuery } from '@/lib/graphQl/useQuery';
import { useWrite } from '@/lib/graphQl/useWrite';
import { useLoading } from '@/lib/hooks/useLoading';
import { useBottomInset } from '@/navigation/useBottomInset';
import { spacePx } from '@/theme/tokens';
import { ASSISTANT, getLocalPrivacyPoint, LOCAL_PRIVACY_DISCLAIMER } from '@common/copy/assistant';
import { RECAP } from '@common/copy/recap';
import { Common_GetAssistantAnswererDocument, Common_UpdateUserProfileDocument } from '@common/generated/graphql';
import { AnswererLine } from './AnswererLine';

interface Props {
  /**
   * Chooses the copy only; both variants store the same consent.
   */
  variant: 'assistant' | 'recap';
  /** Runs once the consent is stored. */
  onConfirm?: () => void;
  /**
   * For what the caller itself still waits for, on top of the card's own query.
   */
  isLoading?: boolean;
}

/**
 * Without the const assertion the values would widen to plain strings, too loose for props that
 * take set names.
 */
const FINE_PRINT = { textAlign: 'center', textColor: 'content.secondary', linkGrayUnderline: true } as const;

/**
 * Follows the card's layout, with blocks for the points above and one for the button below, so
 * that less moves when the text comes.
 */
function Placeholder() {
  return (
    <View
      role="progressbar"
      aria-label="Loading"
      className="flex-1 items-center justify-between p-xl lg:justify-center lg:gap-xl"
    >
      <View className="max-w-full items-center gap-xl">
        <QelSkeleton className="h-[74px] w-[345px] max-w-full" />
        <QelSkeleton className="h-[134px] w-[345px] max-w-full" />
        <QelSkeleton className="h-[94px] w-[345px] max-w-full" />
      </View>
      <QelSkeleton className="h-24 w-[345px] max-w-full" />
    </View>
  );
}

/** Asks a member to consent before anything of theirs is worked on by the assistant or the recap. */
export function AiOptInCard({ variant, onConfirm, isLoading = false }: Props) {
  const updateProfile = useWrite(Common_UpdateUserProfileDocument);
  // The flag is true while the write runs and shows the button as pending. The second input is
  // empty because only the profile changes.
  const [isPending, optIn] = useLoading(() =>
    updateProfile({ updateProfileInput: { aiAssistantOptedIn: true }, updateMeInput: {} }),
  );
  const { data, isLoadingInitialData } = useQuery(Common_GetAssistantAnswererDocument);
  // Set as a style further down, since the inset is known only at run time and can't be a fixed
  // class.
  const paddingBottom = useBottomInset() + spacePx.xl;
  // Waiting here keeps the terms from changing under a person who has begun to read them.
  if (isLoading || isLoadingInitialData) return <Placeholder />;

  const copy = variant === 'assistant' ? ASSISTANT.PERSISTENT_OPT_IN : RECAP.OPT_IN;
  // Also undefined when the query failed, in which case the general copy stands. With a local
  // answerer, only the first of the copy's points stays and the one on local privacy follows it.
  const localAnswerer = data?.isAssistantLocal ? data.assistantAnswerer : undefined;
  // The last point is about learning from feedback, which fixed rules don't.
  const points = localAnswerer
    ? [...copy.BULLET_POINTS.slice(0, 1), getLocalPrivacyPoint(localAnswerer)]
    : copy.BULLET_POINTS;
  return (
    <View className="w-full max-w-[420px] flex-1 self-center lg:justify-center">
      {/* In a large window the button follows the text, rather than stand far below it. */}
      <View className="flex-1 lg:flex-initial">
        <ScrollView contentContainerClassName="gap-xl p-xl">
          {points.map(({ title, description }) => (
            <View key={title} className="gap-2xs">
              <QelText role="heading" aria-level={2} size="lg" weight="medium" className="text-center">
                {title}
              </QelText>
              <Markdown {...FINE_PRINT} textSize="small">
                {description}
              </Markdown>
            </View>
          ))}
        </ScrollView>
      </View>
      <View className="gap-default px-xl pt-sm" style={{ paddingBottom }}>
        {!localAnswerer && <AnswererLine className="text-center" />}
        <PrimaryButton
          wide
          size="large"
          pending={isPending}
          onPress={() => {
            // The alert is the second argument rather than a later catch, so it answers for the
            // write alone and not for an error thrown by onConfirm.
            optIn().then(onConfirm, alertFailedWrite);
          }}
        >
          {copy.BUTTON_TEXT}
        </PrimaryButton>
        <Markdown {...FINE_PRINT} textSize="xsmall">
          {localAnswerer ? LOCAL_PRIVACY_DISCLAIMER : copy.PRIVACY_DISCLAIMER}
        </Markdown>
      </View>
    </View>
  );
}
