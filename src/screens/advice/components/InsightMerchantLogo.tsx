/*
 * Shows a single logo for an insight, taken from the first of its display merchants, and passes no
 * url when there are none.
 */
import { MerchantLogo } from '@/screens/merchants/shared/MerchantLogo';
import { getInsightDisplayMerchants, type FinancialInsight } from '../insights';

interface Props {
  insight: Pick<FinancialInsight, 'merchantNameDisplay' | 'merchantLogoUrl' | 'relatedMerchants'>;
  size: number;
}

export function InsightMerchantLogo({ insight, size }: Props) {
  return <MerchantLogo url={getInsightDisplayMerchants(insight)[0]?.logoUrl} size={size} />;
}
