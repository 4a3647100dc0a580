import { Banner } from '@/components/kit/feedback/Banner';
import { gql } from '@/lib/graphQl/gql';
import { useQuery } from '@/lib/graphQl/useQuery';

export const GET_SUPPORT_NOTICE = gql(`
  query Mobile_GetSupportNotice {
    contactFormData {
      id
      notice
    }
  }
`);

/** Says who reads the messages, where that isn't a support team. */
export function SupportNotice() {
  const notice = useQuery(GET_SUPPORT_NOTICE, { fetchPolicy: 'cache-first' }).data?.contactFormData?.notice;
  return notice ? (
    <Banner type="info" icon="info">
      {notice}
    </Banner>
  ) : null;
}
