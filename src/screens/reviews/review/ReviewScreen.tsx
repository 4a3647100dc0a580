/*
 * Shows a review one page at a time and keeps the place both on the screen and in the member's
 * check-in. usePages loads the pages and holds the index; goTo sets it and hands it to
 * updateCheckin, which queues the writes until the check-in has its id. Next on the last page
 * completes the review: a yearly one then closes, a monthly one goes on to the success screen.
 * Until there is a page, a loading or error view takes its place.
 */
import { clamp, noop } from 'es-toolkit';
import { useEffect, useEffectEvent, useMemo, useRef, useState } from 'react';
import { View } from 'react-native';
import { SafeAreaView } from 'react-native-safe-area-context';
import { ErrorScreen } from '@/components/kit/feedback/ErrorScreen';
import { Screen } from '@/components/kit/layout/Screen';
import { QelToast } from '@/components/qel/QelToast';
import { useToast } from '@/components/qel/useToast';
import { track } from '@/lib/analytics/analytics';
import { alertFailedWrite } from '@/lib/errors/alerts';
import { useQuery } from '@/lib/graphQl/useQuery';
import { useModalLabel } from '@/navigation/useModalLabel';
import { useNavigation } from '@/navigation/useNavigation';
import { useReloadOn } from '@/navigation/useReloadOn';
import { AppScreenSource, ReviewEventNames } from '@common/constants/analytics';
import { ERROR_MESSAGES } from '@common/copy/errors';
import type { ReviewCheckinFieldsFragment } from '@common/generated/graphql';
import { getStartOfCurrentMonthISO } from '@common/lib/dates';
import { BlocksList } from '../blocks/BlocksList';
import { ReviewContext } from '../blocks/ReviewContext';
import { REVIEW_QUERY } from '../documents';
import { ReviewIntroModalRoute, ReviewSuccessScreenRoute } from '../routes';
import { ReviewTypeName, useReviewCheckin } from '../useReviewCheckin';
import { PageBackground } from './PageBackground';
import { ReviewFooter } from './ReviewFooter';
import { ReviewHeader } from './ReviewHeader';
import { getReviewLoadingTitle, ReviewLoading } from './ReviewLoading';

export interface ReviewScreenProps {
  /** The first and the last day of the month or the year. */
  startDate: string;
  endDate: string;
  /** The pass to go on with. */
  checkin?: Pick<ReviewCheckinFieldsFragment, 'id' | 'lastPageIndexViewed'> | null;
  isYearlyReview?: boolean;
  /** For the analytics of screens. */
  source?: string;
}

/** The pages of a review, and the one that is shown. */
function usePages({ startDate, endDate, checkin, isYearlyReview }: ReviewScreenProps) {
  const { showModal } = useNavigation();
  // A reload may complete before the profile flag is saved; this keeps the introduction from
  // opening a second time.
  const hasShownIntro = useRef(false);
  // The index as it was asked for, clamped only when it is read: 9 in a review of three pages
  // shows index 2, but stays 9 here until a page is turned.
  const [index, setIndex] = useState(checkin?.lastPageIndexViewed ?? 0);

  const { data, error, refetch } = useQuery(REVIEW_QUERY, {
    variables: { startDate, endDate },
    onCompleted({ userProfile }) {
      if (userProfile.hasSeenWeeklyReviewTour || hasShownIntro.current || isYearlyReview) return;
      hasShownIntro.current = true;
      showModal(ReviewIntroModalRoute);
    },
  });
  useReloadOn(['accounts', 'categories', 'transactions'], refetch);

  const pages = data?.review?.pages;
  // A review may have fewer pages than when it was left.
  const currentIndex = pages?.length ? clamp(index, 0, pages.length - 1) : index;
  // isLoading ends with data or an error, so a review that comes back without pages leads to the
  // error view and its retry.
  return {
    isLoading: !data && !error,
    refetch,
    index: currentIndex,
    setIndex,
    page: pages?.[currentIndex],
    pageCount: pages?.length ?? 0,
  };
}

/** A month or a year told back, page by page. */
export function ReviewScreen(props: ReviewScreenProps) {
  const { startDate, endDate, checkin, isYearlyReview = false } = props;
  const { push, dismissModal } = useNavigation();
  const toast = useToast(QelToast);
  const { isLoading, refetch, index, setIndex, page, pageCount } = usePages(props);
  const updateCheckin = useReviewCheckin({
    id: checkin?.id,
    reviewStartDate: startDate,
    reviewType: isYearlyReview ? ReviewTypeName.YEARLY : undefined,
  });
  useModalLabel(isYearlyReview ? 'Yearly review' : 'Monthly review');
  // False as long as no page is shown, so closing the loading or error view doesn't complete a
  // yearly review.
  const isLastPage = page !== undefined && index === pageCount - 1;
  const screen = page?.analyticsName;

  // An effect event reads the current props without being a dependency, so the effect below can
  // run on mounting alone.
  const trackOpened = useEffectEvent(() =>
    track(ReviewEventNames.Opened, {
      source: AppScreenSource.Dashboard,
      startDate,
      endDate,
      wasResumed: !!checkin,
      isYearlyReview,
    }),
  );
  useEffect(() => trackOpened(), []);

  // Compares the name and the index, not the page object, so a reload that brings the same page
  // isn't tracked as another view.
  useEffect(() => {
    if (screen !== undefined) track(ReviewEventNames.ScreenViewed, { screen, screenIndex: index, isYearlyReview });
  }, [screen, index, isYearlyReview]);

  // The page turns at once and the write follows in the queue, where a newer page replaces one
  // that still waits.
  function goTo(nextIndex: number) {
    setIndex(nextIndex);
    // At worst, a review that is left early begins again a page before.
    updateCheckin({ lastPageIndexViewed: nextIndex }).catch(noop);
  }

  // Doesn't wait for the write: the caller moves on at once, and a failure is told when it comes.
  function complete() {
    updateCheckin({ completed: true }).catch((error: unknown) =>
      alertFailedWrite(error, {
        toast,
        title: "Your review wasn't saved",
        text: 'Check your connection, and finish it once more.',
      }),
    );
    track(ReviewEventNames.Completed, { isYearlyReview });
  }

  function handleNext() {
    if (!isLastPage) return goTo(index + 1);
    complete();
    if (isYearlyReview) dismissModal();
    else push(ReviewSuccessScreenRoute, { startDate });
  }

  // The X on the last page of a yearly review counts as finishing it. A monthly one is completed
  // only by Next, so closing it leaves it uncompleted.
  function handleClose() {
    if (isYearlyReview && isLastPage) complete();
    dismissModal();
    track(ReviewEventNames.Exited, { screen, screenIndex: index, isYearlyReview });
  }

  const isLight = !page?.background?.gradient;
  const context = useMemo(() => ({ page }), [page]);

  // The start dates are compared as strings, which puts ISO dates in order of time.
  if (!page) {
    return (
      <Screen backgroundColor="background.primary">
        <SafeAreaView edges={['top']}>
          <ReviewHeader dark onPressClose={handleClose} />
        </SafeAreaView>
        {isLoading ? (
          <ReviewLoading title={getReviewLoadingTitle(startDate >= getStartOfCurrentMonthISO(), isYearlyReview)} />
        ) : (
          <ErrorScreen screenError={{ description: ERROR_MESSAGES.REVIEW, onRetry: refetch }} />
        )}
      </Screen>
    );
  }

  // The key covers the header and the blocks but not the footer, so the footer stays mounted from
  // page to page, and its bar and highest step carry on. A page with hideFooter unmounts it, and
  // the next footer takes its own first step as the highest.
  return (
    <Screen statusBarDark={isLight}>
      <ReviewContext value={context}>
        <PageBackground data={page.background}>
          <SafeAreaView edges={['top']} className="flex-1" style={{ flex: 1 }}>
            {/* Each page appears anew, also on the way back. */}
            <View key={index} className="flex-1">
              <ReviewHeader data={page} dark={isLight} onPressClose={handleClose} />
              <BlocksList blocks={page.blocks} />
            </View>
          </SafeAreaView>
        </PageBackground>
      </ReviewContext>
      {!page.hideFooter && (
        <ReviewFooter
          stepCount={pageCount}
          currentStep={index}
          onPressNext={handleNext}
          onPressPrevious={() => goTo(index - 1)}
        />
      )}
    </Screen>
  );
}
