/*
 * Shows a fixed warning, used above scores whose latest snapshot is long overdue.
 */
import { Banner } from '@/components/kit/feedback/Banner';
import { CREDIT_SCORE } from '@common/copy/creditScore';

export function CreditScoreOutdatedBanner() {
  return (
    <Banner type="warning" icon="alert-triangle">
      {CREDIT_SCORE.OUTDATED}
    </Banner>
  );
}
