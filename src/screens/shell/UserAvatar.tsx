import { Mobile_UserAvatarDocument } from '@common/generated/graphql';
import { Avatar } from '@/components/kit/Avatar';
import { Skeleton } from '@/components/kit/Skeleton';
import { Text } from '@/components/kit/Text';
import { useQueryWithCacheExpiration } from '@/lib/graphQl/useQueryWithCacheExpiration';
import { useSelector } from '@/state/hooks';
import { getUserDisplayName } from '@/state/user/selectors';
import { useTheme } from '@/theme/useTheme';

/** The signed-in person's picture and name, as two elements for the caller's row. */
export function UserAvatar() {
  const { color } = useTheme();
  const storedName = useSelector(getUserDisplayName);
  const { data, isLoadingInitialData } = useQueryWithCacheExpiration(Mobile_UserAvatarDocument, {
    cacheExpiration: { hours: 1 },
  });
  const name = data?.me?.displayName ?? storedName;
  const picture = data?.me?.profilePictureUrl;

  return (
    <>
      <Avatar
        size={24}
        isLoading={isLoadingInitialData}
        image={picture}
        initial={picture ? undefined : Array.from(name)[0]}
        initialBackgroundColor={data?.me?.avatarColor ?? color.orange}
      />
      {isLoadingInitialData ? (
        <Skeleton width={125} height={20} style={{ marginHorizontal: 12 }} />
      ) : (
        <Text lines={1} color="content.primary" fontStyle="medium" className="mx-sm flex-1">
          {name}
        </Text>
      )}
    </>
  );
}
