/*
 * Works out what an owner's avatar shows: its label, icon size, colour and initial. The id and
 * name given are first reduced to one `userId`, which is null for a shared owner, and the other
 * results are built on that.
 */
import type { Theme } from '@/theme/Theme';
import { formatOwnershipLabel, OWNERSHIP_SHARED_VALUE } from '@common/lib/ownershipSet';
import { getAvatarColorOrDefault } from './avatarColors';
import { useHouseholdMemberAvatarColor } from './useHouseholdUsers';

export type Owner = {
  /** Without an id or a name the owner is "Shared". */
  userId?: string | null;
  userName?: string | null;
  userAvatarColor?: string | null;
  /** Marks the label of this owner "(default)"; null means "Shared". */
  defaultOwnerId?: string | null;
};

type Options = Owner & { themeColor: Theme['color']; avatarSize: number; iconRatio: number; showLabel: boolean };

export function useOwnershipAvatar(options: Options) {
  const { themeColor, userName, userAvatarColor, avatarSize, iconRatio, showLabel, defaultOwnerId } = options;
  const name = userName?.trim() ?? '';
  // A name of blanks only counts as no name, so an id that comes with it is still shown as shared.
  const userId = name && options.userId && options.userId !== OWNERSHIP_SHARED_VALUE ? options.userId : null;
  // A colour that came with the owner wins, and the null id then starts no members query for this
  // avatar.
  const storedColor = useHouseholdMemberAvatarColor(userAvatarColor ? null : userId);

  // The icon is at least 8: a size of 16 with a ratio of 0.4 gives 6.4, rounds to 6 and is raised
  // to 8. `Array.from` splits by code point, so an initial outside the basic plane is not cut in
  // half.
  return {
    isOwnershipShared: userId === null,
    displayLabel: showLabel ? formatOwnershipLabel(userId, name, defaultOwnerId) : undefined,
    iconSize: Math.max(8, Math.round(avatarSize * iconRatio)),
    fallbackColor: getAvatarColorOrDefault(themeColor, userAvatarColor || storedColor, userId),
    initial: userId === null ? undefined : Array.from(name)[0]?.toUpperCase(),
  };
}
