/*
 * Introduces shared views in a short carousel and reports its progress to analytics. The carousel
 * tells the component which page is shown, and that index drives the button's text, its action and
 * the tracking of each step. Both ways out, the close bar and the button on the last page, go
 * through `close`, which stores the dismissal before it leaves.
 */
import { useEffect, useRef, useState } from 'react';
import { Screen } from '@/components/kit/layout/Screen';
import { PagedCarousel } from '@/components/kit/motion/PagedCarousel';
import type { PagesHandle } from '@/components/kit/motion/Pages';
import { CloseBar } from '@/components/pages/CloseBar';
import { PageFooter } from '@/components/pages/PageBody';
import { QelButton } from '@/components/qel/QelButton';
import { track } from '@/lib/analytics/analytics';
import { useNavigation } from '@/navigation/useNavigation';
import { useAccountOwnershipSetup } from '../shared/useAccountOwnershipSetup';
import { spacePx } from '@/theme/tokens';
import { WalkthroughEventNames } from '@common/constants/analytics';
import { SHARED_VIEWS } from '@common/copy/sharedViews';
import { OwnedAccountsPicture, OwnedTransactionsPicture, ViewSwitchPicture } from './walkthroughPictures';

const { STEP_1, STEP_2, STEP_3 } = SHARED_VIEWS.WALKTHROUGH.INTRO;
/**
 * The number of pages decides which step is the last, so a page added here moves "Get started"
 * along with it.
 */
const PAGES = [
  { title: STEP_1.TITLE, subtitle: STEP_1.DESCRIPTION, image: <OwnedAccountsPicture /> },
  { title: STEP_2.TITLE, subtitle: STEP_2.DESCRIPTION, image: <OwnedTransactionsPicture /> },
  { title: STEP_3.TITLE, subtitle: STEP_3.DESCRIPTION, image: <ViewSwitchPicture /> },
];
const identifier = 'Shared Views';

/** Tells what shared views are for. */
export function SharedViewsWalkthroughModal({ onFinish }: { onFinish?: (skipped: boolean) => void }) {
  const { goBack } = useNavigation();
  const { dismissWalkthrough } = useAccountOwnershipSetup();
  const pages = useRef<PagesHandle>(null);
  // Set only by the carousel's `onPageChange`. The button just asks it to scroll, so the index
  // changes when the carousel reports the new page.
  const [stepIndex, setStepIndex] = useState(0);
  // With three pages, indexes 0 and 1 show "Next" and 2 shows "Get started".
  const isLast = stepIndex === PAGES.length - 1;

  // The empty dependencies report the opening once per mount, while the effect below runs for the
  // first page and again whenever the index changes.
  useEffect(() => track(WalkthroughEventNames.Opened, { identifier }), []);
  useEffect(
    () => track(WalkthroughEventNames.Viewed, { identifier, stepIndex, stepTitle: PAGES[stepIndex]?.title }),
    [stepIndex],
  );

  // The close bar passes true on whichever page it is pressed, so leaving by it on the last page
  // still counts as skipped.
  const close = (skipped: boolean) => {
    // Runs for a skipped walkthrough as well as a finished one, so neither is due again once the
    // flag is stored. It does not hold up the closing.
    dismissWalkthrough();
    if (skipped) track(WalkthroughEventNames.Skipped, { identifier });
    goBack();
    // Called after `goBack`, so that a screen the caller opens here is not the one that `goBack`
    // closes.
    onFinish?.(skipped);
  };

  return (
    <Screen>
      <CloseBar onClose={() => close(true)} />
      <PagedCarousel
        ref={pages}
        pages={PAGES}
        onPageChange={setStepIndex}
        style={{ paddingVertical: spacePx.xl, paddingHorizontal: spacePx.default }}
      />
      <PageFooter>
        <QelButton
          variant="primary"
          size="lg"
          onPress={() => (isLast ? close(false) : pages.current?.scrollToPage(stepIndex + 1))}
        >
          {isLast ? 'Get started' : 'Next'}
        </QelButton>
      </PageFooter>
    </Screen>
  );
}
