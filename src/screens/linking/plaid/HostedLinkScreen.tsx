/*
 * Sends the person to Plaid's page outside the app and learns the outcome by polling the server
 * every three seconds. The answer's flags, with whether the page was opened from here, choose the
 * words and the buttons. A finished link closes the screen and passes the public token on, while
 * an expired one stops the polling and offers a new page. One ref tells these ways of going on
 * from leaving, which is reported as an exit at unmount.
 */
import { useEffect, useRef, useState } from 'react';
import { Empty } from '@/components/kit/feedback/Empty';
import { LoadingArea } from '@/components/kit/feedback/LoadingArea';
import { Screen } from '@/components/kit/layout/Screen';
import { QelButton } from '@/components/qel/QelButton';
import { QelSpinner } from '@/components/qel/QelSpinner';
import { QelView } from '@/components/qel/QelView';
import { gql } from '@/lib/graphQl/gql';
import { usePollQueryUntil } from '@/lib/graphQl/usePollQueryUntil';
import { useScreenRetry } from '@/lib/hooks/useScreenRetry';
import { useUnmount } from '@/lib/hooks/useUnmount';
import { openURL } from '@/lib/links/openURL';
import { useNavigation } from '@/navigation/useNavigation';
import type { PlaidLinkHandlers } from '@/platform/plaidLink';
import { NOTHING_CONNECTED, type OpenAgain } from './nothingConnected';

export const PLAID_HOSTED_LINK = gql(`
  query Web_GetPlaidHostedLink($linkToken: String!) {
    plaidHostedLink(linkToken: $linkToken) {
      url
      isDone
      isOver
      hasLeft
      publicToken
      linkSessionId
      plaidInstitutionId
      plaidInstitutionName
    }
  }
`);

const LOOK_EVERY_MS = 3000;

interface Props extends Pick<PlaidLinkHandlers, 'onSuccess' | 'onExit'> {
  linkToken: string;
  /** Makes a new page of Plaid's. */
  onAgain: OpenAgain;
  /**
   * A repair hides the further choices that are otherwise offered to someone who has left Plaid.
   */
  isRepair: boolean;
}

/**
 * One entry for each state worked out below. "Open Plaid again" reopens the same address while
 * waiting or after leaving, but asks for a new page once the old one is over.
 */
const WORDS = {
  ready: {
    title: 'Plaid opens in a tab of its own',
    subtitle: 'Sign in to your institution there, and choose your accounts. This page follows by itself.',
    button: 'Open Plaid',
  },
  waiting: {
    title: 'Go on in the other tab',
    subtitle: 'This page follows as soon as you are done there.',
    button: 'Open Plaid again',
  },
  left: {
    title: NOTHING_CONNECTED.title,
    subtitle: 'You left Plaid before you were done.',
    button: 'Open Plaid again',
  },
  over: {
    title: 'Plaid’s page has expired',
    subtitle: 'It lasts for half an hour. Open a new one to go on.',
    button: 'Open Plaid again',
  },
};

/** Leads to Plaid's own page, which tells the app nothing: the server looks what has become of it. */
export function HostedLinkScreen({ linkToken, onSuccess, onExit, onAgain, isRepair }: Props) {
  const { dismissModal } = useNavigation();
  const [isOpened, setIsOpened] = useState(false);
  const hasGoneOn = useRef(false);
  // Cancel just dismisses the modal and relies on this to tell onExit, as does any other way of
  // closing the screen.
  useUnmount(() => {
    if (!hasGoneOn.current) onExit({});
  });
  function goOn() {
    // Set before dismissing, because the unmount reads it and would otherwise report an exit after
    // a success.
    hasGoneOn.current = true;
    dismissModal();
  }
  // Closes this screen first, so that the dismissal can't hit the one that onAgain may open.
  const openAgain: OpenAgain = (focus) => {
    goOn();
    onAgain(focus);
  };
  const [start, { data, error, refetch }] = usePollQueryUntil(PLAID_HOSTED_LINK, {
    variables: { linkToken },
    fetchPolicy: 'no-cache',
    pollIntervalMs: LOOK_EVERY_MS,
    skipWhenNotPolling: false,
    // Having left isn't an end: the polling goes on, so a person who returns to the same page and
    // finishes there is still noticed.
    pollUntil: ({ plaidHostedLink: link }) => !!link && (link.isDone || link.isOver),
    onComplete({ plaidHostedLink: link }) {
      // An expired link also completes the polling, but the screen has to stay to offer a new
      // page.
      if (!link?.isDone) return;
      goOn();
      onSuccess({
        publicToken: link.publicToken ?? '',
        metadata: {
          linkSessionId: link.linkSessionId ?? '',
          institution: { id: link.plaidInstitutionId ?? '', name: link.plaidInstitutionName ?? '' },
        },
      });
    },
  });
  useEffect(() => void start(), [start]);
  // An error counts until the first answer has come. After that a failed look leaves the last
  // known state in place, and the next look may succeed.
  const { screenError } = useScreenRetry({ error: !data && error, retryFn: refetch });

  const link = data?.plaidHostedLink;
  if (!link) return <Screen screenError={screenError}>{!screenError && <LoadingArea />}</Screen>;
  // The order settles overlaps. With both isOver and hasLeft the state is 'over', since the old
  // address is of no more use; after leaving, 'left' wins over 'waiting' even though the page was
  // opened from here.
  const state = link.isOver ? 'over' : link.hasLeft ? 'left' : isOpened ? 'waiting' : 'ready';
  const { title, subtitle, button } = WORDS[state];
  // The narrower choices, such as loans alone, each need a new page and are offered just to
  // someone who left while making a new connection.
  const isOffered = state === 'left' && !isRepair;
  return (
    <Screen>
      <Empty
        icon={
          state === 'waiting' ? (
            <QelView className="mb-xl size-16 items-center justify-center">
              <QelSpinner />
            </QelView>
          ) : (
            'external-link'
          )
        }
        title={title}
        subtitle={isOffered ? `${subtitle} ${NOTHING_CONNECTED.hint}` : subtitle}
        customButton={
          <QelView className="w-full max-w-80 gap-sm pt-xl">
            <QelButton
              variant={state === 'waiting' ? undefined : 'primary'}
              size="lg"
              onPress={() => {
                // An expired address can't be opened again, so this asks for a new page without a
                // focus. In the other states the same address is opened, and the first press turns
                // 'ready' into 'waiting'.
                if (link.isOver) return openAgain();
                setIsOpened(true);
                void openURL(link.url);
              }}
            >
              {button}
            </QelButton>
            {isOffered &&
              NOTHING_CONNECTED.choices.map(({ text, focus }) => (
                <QelButton key={focus} size="lg" onPress={() => openAgain(focus)}>
                  {text}
                </QelButton>
              ))}
            <QelButton size="lg" onPress={dismissModal}>
              Cancel
            </QelButton>
          </QelView>
        }
      />
    </Screen>
  );
}
