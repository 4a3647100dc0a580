/*
 * Builds the list of possible owners and returns it with a function that opens it as a single
 * choice. The members come from `useOwnershipOptions`, each gets a label and two avatars, and the
 * chosen option goes to `onSelectOwner`. The list is also returned by itself, for callers that
 * need the options without opening the screen.
 */
import { useMemo, type ReactElement } from 'react';
import type { ListOption } from '@/components/forms/listSelect/options';
import { useShowSingleChoice } from '@/components/forms/listSelect/useShowSingleChoice';
import { useStableCallback } from '@/lib/hooks/useStableCallback';
import { NO_CHANGE_OPTION } from '@common/constants/bulkEdit';
import { formatOwnershipLabel, OWNERSHIP_SHARED_VALUE } from '@common/lib/ownershipSet';
import { OwnershipAvatar } from './OwnershipAvatar';
import { useOwnershipOptions } from './useOwnershipOptions';

export type OwnerListOption = ListOption & {
  name: string;
  profilePictureUrl?: string | null;
  smallIcon?: ReactElement;
};

type Settings = {
  /**
   * Gets the whole option. For a shared owner its value is `OWNERSHIP_SHARED_VALUE`, not null, and
   * with `includeNoChangeOption` it can also be `NO_CHANGE_OPTION`, so a caller must tell these
   * from a member's id.
   */
  onSelectOwner: (option: OwnerListOption) => void;
  /** Null preselects "Shared"; without it nothing is preselected. */
  initialOwnerUserId?: string | null;
  /**
   * Passed on to the label of each option, to mark the one that is the default.
   */
  defaultOwnerId?: string | null;
  includeNoChangeOption?: boolean;
  modal?: boolean;
  title?: string;
};

/** The list on which the owner of an account or a transaction is chosen. */
export function useSelectOwnershipScreen({
  onSelectOwner,
  initialOwnerUserId,
  defaultOwnerId,
  includeNoChangeOption = false,
  modal = true,
  title = 'Change owner',
}: Settings) {
  const { options } = useOwnershipOptions();
  const showSingleChoice = useShowSingleChoice(onSelectOwner);

  const ownershipOptions = useMemo<OwnerListOption[]>(() => {
    const owners = options.map(({ value, label, profilePictureUrl }) => {
      const name = formatOwnershipLabel(value, label, defaultOwnerId);
      // The avatar gets the plain label as its name, not the one marked as default, since its
      // initial is taken from a person's name.
      const owner = { userId: value, userName: label, userProfilePictureUrl: profilePictureUrl, showLabel: false };
      return {
        value,
        name,
        title: name,
        profilePictureUrl,
        icon: <OwnershipAvatar {...owner} avatarSize={24} />,
        smallIcon: <OwnershipAvatar {...owner} />,
      };
    });
    // "No change" goes above "Shared" and the members.
    return includeNoChangeOption ? [NO_CHANGE_OPTION, ...owners] : owners;
  }, [options, defaultOwnerId, includeNoChangeOption]);

  // The options hold no null value: "Shared" is listed under `OWNERSHIP_SHARED_VALUE`, so a null
  // owner is translated to find its row. Undefined and a member's id are passed on as they are.
  const showSelectOwnershipScreen = useStableCallback(() =>
    showSingleChoice({
      title,
      options: ownershipOptions,
      value: initialOwnerUserId === null ? OWNERSHIP_SHARED_VALUE : initialOwnerUserId,
      modal,
    }),
  );

  return { ownershipOptions, showSelectOwnershipScreen };
}
