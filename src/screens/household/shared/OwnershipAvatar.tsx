import { memo } from 'react';
import { View, type StyleProp, type ViewStyle } from 'react-native';
import { Avatar, type AvatarProps } from '@/components/kit/media/Avatar';
import { Icon } from '@/components/kit/media/Icon';
import { Text } from '@/components/kit/text/Text';
import { usePictureRetry } from '@/lib/hooks/usePictureRetry';
import type { FontSize } from '@/theme/typography';
import { useTheme } from '@/theme/useTheme';
import { useOwnershipAvatar, type Owner } from './useOwnershipAvatar';

const ICON_RATIO = 0.47;

type OwnershipAvatarProps = Owner & {
  isLoading?: boolean;
  userProfilePictureUrl?: string | null;
  avatarSize?: number;
  textSize?: FontSize;
  /** Without its label the avatar is a decoration: name the owner in the row that holds it. */
  showLabel?: boolean;
  style?: StyleProp<ViewStyle>;
};

/** The picture, or the initial when there is none or it can't be shown. */
function MemberAvatar({ image, initial, ...props }: AvatarProps) {
  const { hasFailed, noteFailure } = usePictureRetry();
  const shown = hasFailed ? undefined : image;
  return <Avatar {...props} image={shown} initial={shown ? undefined : initial} onImageError={noteFailure} />;
}

/** A member's picture or initial, or the mark of what is shared. A long list shows the same few over and over. */
export const OwnershipAvatar = memo(function OwnershipAvatar({
  isLoading = false,
  userProfilePictureUrl,
  avatarSize = 20,
  textSize = 'base',
  showLabel = true,
  style,
  ...owner
}: OwnershipAvatarProps) {
  const { color } = useTheme();
  const { isOwnershipShared, displayLabel, iconSize, fallbackColor, initial } = useOwnershipAvatar({
    ...owner,
    themeColor: color,
    iconRatio: ICON_RATIO,
    avatarSize,
    showLabel,
  });

  return (
    <View className="max-w-full shrink flex-row items-center gap-xs" style={style}>
      <View aria-hidden>
        {isOwnershipShared && !isLoading ? (
          <View
            className="items-center justify-center rounded-full border border-border-primary bg-background-secondary"
            style={{ width: avatarSize, height: avatarSize }}
          >
            <Icon name="shared" size={iconSize} color="content.primary" />
          </View>
        ) : (
          <MemberAvatar
            key={userProfilePictureUrl}
            isLoading={isLoading}
            size={avatarSize}
            image={userProfilePictureUrl}
            initial={initial}
            initialBackgroundColor={fallbackColor}
          />
        )}
      </View>
      {showLabel && (
        <Text size={textSize} lines={1} style={{ flexShrink: 1 }}>
          {displayLabel}
        </Text>
      )}
    </View>
  );
});
