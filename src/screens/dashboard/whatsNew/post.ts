import type { BadgeColor } from '@/components/kit/feedback/badgeColors';
import type { UiTheme } from '@/theme/palettes';

interface PostImage {
  url: string;
  darkModeUrl?: string;
}

type Alignment = 'left' | 'center' | 'right';

/** One piece of a post's body. A kind that this version doesn't know is passed over. */
export type PostBlock =
  | { type: 'h1'; text: string; align?: Alignment }
  /** `text` is Markdown. */
  | { type: 'p'; text: string; align?: Alignment }
  | ({ type: 'image' } & PostImage)
  /** Opens `href`, or else the screen that `id` stands for. Without either there is no button. */
  | { type: 'cta'; text: string; id?: string; href?: string }
  | { type: 'badge'; text: string; color?: BadgeColor }
  | { type: 'divider' };

/** What is told of a new feature. */
export interface WhatsNewPost {
  title: string;
  featuredText?: string;
  /** On the dashboard's card only. */
  featuredImage?: PostImage;
  /** The text of its button. */
  cta: string;
  content?: readonly PostBlock[];
  /** A day or a moment, from which on the post no longer shows. */
  endDate?: string;
  /** Who joined then or later has never known the app without the feature. */
  maxJoinDate?: string;
}

export const resolveUrl = ({ url, darkModeUrl }: PostImage, uiTheme: UiTheme) =>
  uiTheme === 'dark' && darkModeUrl ? darkModeUrl : url;
