/*
 * Takes a provider's word and an institution's id from a link and opens the linking flow for them.
 * The word picks both the query variable and the provider; the query finds the institution, and an
 * effect opens the flow once its id arrives. Until then, and while the flow is open, the modal
 * shows a loading area. An unknown word, an empty answer, a failed query or a failed flow replaces
 * that with a message and a button that goes back.
 */
import { useEffect, useEffectEvent, useState } from 'react';
import { View } from 'react-native';
import { DataProviderLegacy, Mobile_DirectLinkInstitutionModalDocument } from '@common/generated/graphql';
import { Empty } from '@/components/kit/feedback/Empty';
import { LoadingArea } from '@/components/kit/feedback/LoadingArea';
import { SlideOverModal } from '@/components/kit/overlays/SlideOverModal';
import { captureException } from '@/lib/errors/errorService';
import { useQuery } from '@/lib/graphQl/useQuery';
import { NavButton } from '@/navigation/bars/NavButton';
import { useNavigation } from '@/navigation/useNavigation';
import { defaultErrorHandler, useLinkInstitution } from '../useLinkInstitution';

/** By the word that a link names a provider with. */
const PROVIDERS = {
  plaid: { variable: 'plaidId', provider: DataProviderLegacy.PLAID },
  finicity: { variable: 'finicityId', provider: DataProviderLegacy.FINICITY },
  mx: { variable: 'mxId', provider: DataProviderLegacy.MX },
} as const;

interface Props {
  dataProvider: string;
  /** The provider's own id of the institution. */
  institutionId: string;
}

/**
 * Looks at own keys alone: a plain index with 'toString' would return a function from the
 * prototype and pass for a provider.
 */
const find = (word: string) => (Object.hasOwn(PROVIDERS, word) ? PROVIDERS[word as keyof typeof PROVIDERS] : undefined);

/** Connects the institution that a link names. */
export function DirectLinkInstitutionModal({ dataProvider, institutionId }: Props) {
  const { goBack } = useNavigation();
  const target = find(dataProvider);
  const [hasFailed, setHasFailed] = useState(false);
  // For 'mx' and 'mx_3' the variables are { mxId: 'mx_3' }. An unknown word leaves nothing to ask
  // by, so the query is skipped.
  const { data, error, isNetworkRequestInFlight } = useQuery(Mobile_DirectLinkInstitutionModalDocument, {
    variables: target && { [target.variable]: institutionId },
    skip: !target,
  });
  const institution = data?.institution;

  const { openLinkFlowForInstitution } = useLinkInstitution({
    onExit: goBack,
    onExitWithMetadata: goBack,
    // The modal stays open after a failure: the flag replaces the loading area with the message,
    // and the person leaves by its button.
    onError(failure) {
      defaultErrorHandler(failure);
      setHasFailed(true);
    },
  });
  // An effect event reads the latest institution and target without being a dependency. The effect
  // below can thus hang on the id alone, and a new object with the same id doesn't open the flow a
  // second time.
  const open = useEffectEvent(() => {
    if (institution && target) void openLinkFlowForInstitution(institution, target.provider);
  });
  const foundId = institution?.id;
  useEffect(() => {
    if (foundId) open();
  }, [foundId]);

  const isKnown = !!target;
  // Reported from an effect, so that rendering again with the same word doesn't report it again.
  useEffect(() => {
    if (!isKnown) captureException(new Error(`Invalid data provider received: ${dataProvider}`));
  }, [isKnown, dataProvider]);

  // An unknown word is missing at once. A known one counts as missing after the request has ended
  // without an institution, so the message doesn't flash up during loading. If the request ended
  // in an error, the title says that the institution can't be reached, not that it wasn't found.
  const isMissing = !target || (!institution && !isNetworkRequestInFlight);
  return (
    <SlideOverModal
      title={`Connecting with ${dataProvider.toUpperCase()}`}
      headerRight={<NavButton icon="x" color="content.primary" onPress={goBack} />}
    >
      <View className="min-h-60">
        {isMissing || hasFailed ? (
          <Empty
            icon="landmark"
            title={isMissing && !error ? "We couldn't find this institution" : "This institution can't be reached now"}
            subtitle="You can look for it under “Add account”."
            buttonTitle="Close"
            onPressButton={goBack}
          />
        ) : (
          <LoadingArea />
        )}
      </View>
    </SlideOverModal>
  );
}
