/*
 * Turns the `link` of a block, bar or slice into a press that opens a modal and is tracked. Views
 * are wrapped in `BlockLink`, while a chart that reports presses by index calls the hook itself.
 * Both need the review context, which names the page for the event.
 */
import type { ReactNode } from 'react';
import { QelPressable } from '@/components/qel/QelPressable';
import { track } from '@/lib/analytics/analytics';
import { useStableCallback } from '@/lib/hooks/useStableCallback';
import { useNavigation } from '@/navigation/useNavigation';
import { ReviewEventNames } from '@common/constants/analytics';
import { ReviewBlockLinkModalRoute } from '../routes';
import { useReviewContext } from './ReviewContext';
import type { Link } from './types';

/** Gives a function that opens what a link leads to. */
export function useHandleBlockLink() {
  const { showModal } = useNavigation();
  const { page } = useReviewContext();
  return useStableCallback((link: Link | null | undefined) => {
    // Callers may pass a missing link unchecked; nothing opens and nothing is tracked.
    if (!link) return;
    showModal(ReviewBlockLinkModalRoute, { link });
    track(ReviewEventNames.DetailDrawerOpened, { screen: page?.analyticsName });
  });
}

const getLink = (data: object) => ('link' in data ? (data.link as Link | null | undefined) : undefined);

/** Makes its children one button, if the block, bar or slice has a link. */
export function BlockLink({ data, children }: { data: object; children: ReactNode }) {
  const follow = useHandleBlockLink();
  const link = getLink(data);
  // Without a link the children get no pressable around them, so they don't pose as a button.
  if (!link) return children;
  return (
    <QelPressable className="rounded-md active:opacity-70" onPress={() => follow(link)}>
      {children}
    </QelPressable>
  );
}
