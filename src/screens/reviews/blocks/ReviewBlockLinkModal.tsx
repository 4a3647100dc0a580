/*
 * Shows the blocks of a pressed link in a slide-over under the link's title. A link without a
 * title gives the header an empty string and the modal no label.
 */
import { ReviewOverlayHeader } from '@/components/charts/tooltip/ReviewOverlayHeader';
import { SlideOverModal } from '@/components/kit/overlays/SlideOverModal';
import { useModalLabel } from '@/navigation/useModalLabel';
import { BlocksList } from './BlocksList';
import type { Link } from './types';

/** What lies behind a figure of a review. */
export function ReviewBlockLinkModal({ link }: { link: Link }) {
  useModalLabel(link.title ?? undefined);
  return (
    <SlideOverModal>
      <ReviewOverlayHeader title={link.title ?? ''} />
      <BlocksList blocks={link.blocks} />
    </SlideOverModal>
  );
}
