import { Banner } from '@/components/kit/feedback/Banner';
import { useSupportTeam } from '../useSupportTeam';

/** Says who reads the messages, where that isn't a support team. */
export function SupportNotice() {
  const { notice } = useSupportTeam();
  return notice ? (
    <Banner type="info" icon="info">
      {notice}
    </Banner>
  ) : null;
}
