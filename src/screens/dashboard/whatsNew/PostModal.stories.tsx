/*
 * Shows the post's modal in the catalogue, with a body that goes through paragraphs, a divider and
 * a button. The announcement itself has no `content`, so the story adds it to the shared title and
 * button text.
 */
import type { Meta, StoryObj } from '@storybook/react-native';
import { withModalContext } from '@/catalogue/withModalContext';
import { PostModalRoute } from '../routes';
import { REPORTS_MOBILE_ANNOUNCEMENT_POST } from './reportsAnnouncement';

/**
 * The button has an `href`, so pressing it opens that link and not one of the app's screens.
 */
const meta = {
  component: PostModalRoute,
  decorators: [withModalContext],
  args: {
    post: {
      ...REPORTS_MOBILE_ANNOUNCEMENT_POST,
      content: [
        {
          type: 'p',
          text: 'The reports you love on web are now in your mobile app — right in your revamped Reports tab.',
        },
        {
          type: 'p',
          text: 'See spending by category, income vs. expenses, and how your net worth changes over time, all without leaving your phone.',
        },
        { type: 'divider' },
        {
          type: 'p',
          text: 'Pick a date range, filter by account or category, and tap any bar to drill into the transactions behind it.',
        },
        { type: 'cta', text: 'Explore Reports', href: 'https://example.com/reports' },
      ],
    },
  },
} satisfies Meta<typeof PostModalRoute>;
export default meta;

export const Default: StoryObj<typeof meta> = {};
