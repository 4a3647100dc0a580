/*
 * Decides when the announcement sheet for the reports appears, and loads its code only then. The
 * flag, the revealed cards and a post that is still to be shown must all come together. Leaving
 * the sheet by either way records the dismissal, which takes the post away and with it this
 * component's output.
 */
import { createLoader, useLoader } from '@/lib/loader';
import { useIsFeatureFlagOn } from '@/lib/flags/useFeatureFlag';
import { useNavigation } from '@/navigation/useNavigation';
import { ReportsScreenRoute } from '@/screens/reports/routes';
import { useIsRevealed } from '../RevealWhenReady';
import {
  REPORTS_MOBILE_ANNOUNCEMENT_FLAG,
  REPORTS_MOBILE_ANNOUNCEMENT_POST,
  REPORTS_MOBILE_ANNOUNCEMENT_VIDEO_URL,
} from './reportsAnnouncement';
import { useWhatsNewPost } from './useWhatsNewPost';

const SHEET = createLoader(() =>
  import('./ReportsMobileAnnouncementSheet').then((m) => m.ReportsMobileAnnouncementSheet),
);

/** Tells of the reports once on each device, after the cards have shown. */
export function ReportsAnnouncement() {
  const { push } = useNavigation();
  const isOn = useIsFeatureFlagOn(REPORTS_MOBILE_ANNOUNCEMENT_FLAG, 'off');
  const isRevealed = useIsRevealed();
  const { post, dismiss } = useWhatsNewPost({
    flag: REPORTS_MOBILE_ANNOUNCEMENT_FLAG,
    post: REPORTS_MOBILE_ANNOUNCEMENT_POST,
  });
  const isDue = isOn && isRevealed && !!post;
  // The loader is told whether the sheet is due, and `Sheet` stays empty until its code has
  // arrived.
  const { value: Sheet } = useLoader(SHEET, isDue);
  if (!isDue || !Sheet) return null;

  function openReports() {
    // The button counts as a dismissal too; without this the sheet would be due again after the
    // visit to the reports.
    dismiss();
    push(ReportsScreenRoute, { backButton: true });
  }

  return (
    <Sheet post={post} videoUrl={REPORTS_MOBILE_ANNOUNCEMENT_VIDEO_URL} onDismiss={dismiss} onCtaPress={openReports} />
  );
}
