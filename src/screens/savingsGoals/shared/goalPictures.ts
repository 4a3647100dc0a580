import { resolveUrl } from '@/lib/rest/http';
import { getImageUrl } from '@/lib/rest/imageHost';
import { getSession } from '@/lib/rest/session';
import { newPalette } from '@/theme/palettes';
import { rgba } from '@/theme/colors';
import { getSavingsGoalImageUri } from '@common/lib/savingsGoals/goalImageUri';
import type { GoalDrawingFile } from '@common/rules/goalDrawings';

const [INK] = newPalette.gray12;

/** The shade over a goal's picture, from top to bottom, under which white text can be read. */
export const GOAL_IMAGE_GRADIENT_COLORS = [rgba(INK, 0.1), rgba(INK, 0.7)] as const;
export const GOAL_IMAGE_GRADIENT_COLORS_ARCHIVED = ['rgba(255, 255, 255, 0.51)', 'rgba(0, 0, 0, 0.93)'] as const;

/** By theme. */
export const SAVINGS_GOALS_EMPTY_STATE_IMAGES = {
  light: { hero: 'goals-hero-light.svg' },
  dark: { hero: 'goals-hero-dark.svg' },
} as const;

/** The address of one of the server's drawings. */
export const resolveGoalsAssetUrl = (fileName: GoalDrawingFile) =>
  resolveUrl(getSession().apiUrl, `/pictures/${fileName}`);

/** `getSavingsGoalImageUri` for this app. A picture kept as a path is found wherever the server is now. */
export function getGoalImageUri(picture: Parameters<typeof getSavingsGoalImageUri>[0]) {
  const uri = getSavingsGoalImageUri({ ...picture, cloudinaryUrlBuilder: getImageUrl });
  return uri?.startsWith('/') ? resolveUrl(getSession().apiUrl, uri) : uri;
}
