import { useQuery, type QueryOptions } from '@/lib/graphQl/useQuery';
import { useWrite, type WriteOptions } from '@/lib/graphQl/useWrite';
import { useStableCallback } from '@/lib/hooks/useStableCallback';
import { useOnRouteReturn } from '@/navigation/useOnRouteFocus';
import {
  Common_UpdateUserProfileFlagsDocument,
  Common_UserProfileFlagsDocument,
  type Common_UpdateUserProfileFlagsMutation,
  type Common_UpdateUserProfileFlagsMutationVariables,
  type Common_UserProfileFlagsQuery,
  type Common_UserProfileFlagsQueryVariables,
  type UserProfileFlagsFieldsFragment,
} from '@common/generated/graphql';

export const USER_PROFILE_FLAGS_QUERY = Common_UserProfileFlagsDocument;
export const USER_PROFILE_FLAGS_MUTATION = Common_UpdateUserProfileFlagsDocument;

type ProfileFlags = Omit<UserProfileFlagsFieldsFragment, '__typename' | 'id'>;
type ProfileFlagName = keyof ProfileFlags;

/**
 * One of the facts that follow a member from device to device, as `[value, setValue, isLoading, error]`.
 * The value is undefined until it is known, and null when it was never set. A write that fails is undone and rejects.
 */
export function useProfileFlag<Name extends ProfileFlagName>(
  flagName: Name,
  writeOptions?: Pick<
    WriteOptions<Common_UpdateUserProfileFlagsMutation, Common_UpdateUserProfileFlagsMutationVariables>,
    'refetchQueries' | 'awaitRefetchQueries'
  >,
  queryOptions?: QueryOptions<Common_UserProfileFlagsQuery, Common_UserProfileFlagsQueryVariables>,
) {
  const { data, isLoadingInitialData, error, refetch } = useQuery(USER_PROFILE_FLAGS_QUERY, queryOptions);
  useOnRouteReturn(() => error && void refetch());
  const updateProfile = useWrite(USER_PROFILE_FLAGS_MUTATION, { ...writeOptions, orderKey: 'profileFlags' });
  const profile = data?.userProfile;

  const setValue = useStableCallback((value: ProfileFlags[Name]) =>
    updateProfile(
      { updateProfileInput: { [flagName]: value } },
      {
        // Without the profile's id there is no record in the cache to change.
        optimisticResponse: profile && {
          __typename: 'Mutation',
          updateUserProfile: { __typename: 'UpdateUserProfile', userProfile: { ...profile, [flagName]: value } },
        },
      },
    ),
  );

  const flags: ProfileFlags | undefined = profile;
  return [flags?.[flagName], setValue, isLoadingInitialData, error] as const;
}
