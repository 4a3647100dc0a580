import { lightTheme, type Theme } from '@/theme/Theme';
import type { Maybe } from '@common/lib/guards';

const HUES = ['blue', 'green', 'purple', 'red', 'teal', 'pink', 'indigo', 'sky', 'yellow', 'lime', 'mint'] as const;

const getAvatarColors = (themeColor: Theme['color']) => HUES.map((hue) => themeColor[`${hue}9`]);

/** What a member can choose and store: the light theme's values. */
export const AVATAR_COLORS = getAvatarColors(lightTheme.color);

/** Derived from the id alone, so that a member who chose no colour has the same one on every device. */
export function getDefaultAvatarColorIndex(id: Maybe<string>, count: number) {
  if (!id?.trim() || count <= 0) return 0;
  let sum = 0;
  for (let index = 0; index < id.length; index++) sum += id.charCodeAt(index) * (index + 1);
  return sum % count;
}

export function getAvatarColorOrDefault(themeColor: Theme['color'], avatarColor: Maybe<string>, id: Maybe<string>) {
  const hue = HUES[getDefaultAvatarColorIndex(id, HUES.length)] ?? HUES[0];
  return avatarColor || themeColor[`${hue}9`];
}

/** The same in both themes, and so one of `AVATAR_COLORS`. */
export const getAvatarColorOrDefaultById = (avatarColor: Maybe<string>, id: Maybe<string>) =>
  getAvatarColorOrDefault(lightTheme.color, avatarColor, id);

type Member = { id: string; avatarColor?: Maybe<string> };

/** By id, the next free colour for each member whose default is taken: by someone's choice, or by an earlier member. */
export function getSubstituteAvatarColors(members: readonly Member[]) {
  const taken = new Set(members.map(({ avatarColor }) => avatarColor));
  const substitutes = new Map<string, string>();
  for (const { id } of members.filter(({ avatarColor }) => !avatarColor)) {
    const index = getDefaultAvatarColorIndex(id, AVATAR_COLORS.length);
    const color = [...AVATAR_COLORS.slice(index), ...AVATAR_COLORS].find((candidate) => !taken.has(candidate));
    if (color && color !== AVATAR_COLORS[index]) substitutes.set(id, color);
    taken.add(color);
  }
  return substitutes;
}
