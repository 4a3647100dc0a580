/*
 * Renders one member as a block with avatar, name, role, email and, where it is switched on, an
 * MFA mark. It keeps no state and opens nothing itself: the edit button calls onClickEdit and the
 * parent decides what follows. The whole member is also passed to MemberDetailsBanner, which may
 * render nothing, so blocks in the same list can differ in height.
 */
import { View } from 'react-native';
import { Touchable } from '@/components/kit/buttons/Touchable';
import { Badge } from '@/components/kit/feedback/Badge';
import { Icon } from '@/components/kit/media/Icon';
import { QelText } from '@/components/qel/QelText';
import { getDisplayHouseholdRole } from '../shared/members';
import type { MemberWithProfile } from '../shared/memberSettings';
import { OwnershipAvatar } from '../shared/OwnershipAvatar';
import { MemberDetailsBanner } from './MemberDetailsBanner';

type Props = { member: MemberWithProfile; currentUserId: string; onClickEdit: () => void };

/**
 * The edit button appears for every viewer and member, because the editing screen itself decides
 * whether its fields are disabled. currentUserId is used only by the banner, whose wording differs
 * for one's own profile.
 */
export function HouseholdMember({ member, currentUserId, onClickEdit }: Props) {
  const { id, name, displayName, email, householdRole, hasMfaOn, profilePictureUrl } = member;
  // The middle column takes the free width, which keeps the edit button at the right edge. A long
  // name may shrink and the badge may wrap below it, while the email is cut to one line.
  return (
    <View className="gap-sm border-b border-divider-primary p-default">
      <View className="flex-row items-center gap-sm">
        <OwnershipAvatar
          userId={id}
          userName={displayName}
          userProfilePictureUrl={profilePictureUrl}
          avatarSize={40}
          showLabel={false}
        />
        <View className="flex-1 gap-3xs">
          <View className="flex-row flex-wrap items-center gap-x-xs">
            <QelText weight="medium" className="shrink">
              {name}
            </QelText>
            <Badge color="grayLight">{getDisplayHouseholdRole(householdRole)}</Badge>
          </View>
          <QelText size="sm" color="secondary" numberOfLines={1}>
            {email}
          </QelText>
          {hasMfaOn && (
            <View className="flex-row items-center gap-2xs">
              <Icon name="lock" size={12} color="content.success" />
              <QelText size="xs" weight="medium" color="success" className="uppercase">
                MFA enabled
              </QelText>
            </View>
          )}
        </View>
        <Touchable useMinimumArea aria-label={`Edit ${name}`} onPress={onClickEdit}>
          <Icon name="edit" size={16} color="content.secondary" />
        </Touchable>
      </View>
      <MemberDetailsBanner member={member} currentUserId={currentUserId} />
    </View>
  );
}
