import { Mobile_DeleteAccountLogoDocument } from '@common/generated/graphql';
import { useMutation } from '@/lib/graphQl/useMutation';

export const DELETE_ACCOUNT_LOGO_MUTATION = Mobile_DeleteAccountLogoDocument;

export const useDeleteAccountLogo = (accountId: string) =>
  useMutation(DELETE_ACCOUNT_LOGO_MUTATION, { variables: { accountId } });
