/*
 * Shows the announcement sheet in the catalogue; the empty `videoUrl` leaves the drawing alone in
 * the hero, and both callbacks are spies, so nothing navigates.
 */
import type { Meta, StoryObj } from '@storybook/react-native';
import { fn } from 'storybook/test';
import { REPORTS_MOBILE_ANNOUNCEMENT_POST } from './reportsAnnouncement';
import { ReportsMobileAnnouncementSheet } from './ReportsMobileAnnouncementSheet';

const meta = {
  component: ReportsMobileAnnouncementSheet,
  parameters: { capture: 'fullScreen' },
  args: { post: REPORTS_MOBILE_ANNOUNCEMENT_POST, videoUrl: '', onDismiss: fn(), onCtaPress: fn() },
} satisfies Meta<typeof ReportsMobileAnnouncementSheet>;
export default meta;

export const Default: StoryObj<typeof meta> = {};
