import { orServerPage, STATIC_ASSETS_BASE_URL } from '@common/constants/urls';
import type { WhatsNewPost } from './post';

/** Also the name of the feature flag that lets it show. */
export const REPORTS_MOBILE_ANNOUNCEMENT_FLAG = 'reports-mobile-announcement-v1';

export const REPORTS_MOBILE_ANNOUNCEMENT_POST: WhatsNewPost = {
  title: 'New reports just landed on mobile',
  featuredText: 'The reports you love on web are now in your mobile app, in your revamped Reports tab.',
  cta: 'Explore Reports',
};

/** Empty without a site of our own, and then a drawing stands in. */
export const REPORTS_MOBILE_ANNOUNCEMENT_VIDEO_URL = orServerPage(
  `${STATIC_ASSETS_BASE_URL}/whats-new/2026-04/quorvan_reports_mobile_teaser.mp4`,
  '',
);
