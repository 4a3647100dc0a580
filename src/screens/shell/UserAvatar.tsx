/*
 * Draws the person's avatar and name from a query, with the store's values to fall back on.
 * Placeholders stand in while the first answer is loading.
 */
import { Mobile_UserAvatarDocument } from '@common/generated/graphql';
import { Skeleton } from '@/components/kit/feedback/Skeleton';
import { Text } from '@/components/kit/text/Text';
import { useQueryWithCacheExpiration } from '@/lib/graphQl/useQueryWithCacheExpiration';
import { OwnershipAvatar } from '@/screens/household/shared/OwnershipAvatar';
import { useSelector } from '@/state/hooks';
import { getUserDisplayName, getUserId } from '@/state/user/selectors';

/** The signed-in person's picture and name, as two elements for the caller's row. */
export function UserAvatar() {
  // The stored id and name serve when the query has brought none, for instance after it failed, so
  // the row can still name the person.
  const userId = useSelector(getUserId);
  const storedName = useSelector(getUserDisplayName);
  // The answer is given an expiry of one hour, as the drawer's row has no need of fresher data.
  const { data, isLoadingInitialData } = useQueryWithCacheExpiration(Mobile_UserAvatarDocument, {
    cacheExpiration: { hours: 1 },
  });
  const name = data?.me?.displayName ?? storedName;

  return (
    <>
      <OwnershipAvatar
        userId={data?.me?.id ?? userId}
        userName={name}
        userProfilePictureUrl={data?.me?.profilePictureUrl}
        userAvatarColor={data?.me?.avatarColor}
        isLoading={isLoadingInitialData}
        showLabel={false}
        avatarSize={24}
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
