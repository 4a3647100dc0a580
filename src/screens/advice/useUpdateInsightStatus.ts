import { QelToast } from '@/components/qel/QelToast';
import { useToast } from '@/components/qel/useToast';
import { alertFailedWrite } from '@/lib/errors/alerts';
import { useWrite } from '@/lib/graphQl/useWrite';
import { useStableCallback } from '@/lib/hooks/useStableCallback';
import { GENERAL_ERROR_MESSAGE } from '@common/copy/general';
import { Common_UpdateFinancialInsightStatusDocument, type InsightStatusEnum } from '@common/generated/graphql';

/** Gives a function that sends a new status and tells of a failure. It settles once that has loaded or failed. */
export function useUpdateInsightStatus(insightId: string) {
  const update = useWrite(Common_UpdateFinancialInsightStatusDocument);
  const toast = useToast(QelToast);
  return useStableCallback(async (status: InsightStatusEnum) => {
    try {
      await update({ input: { id: insightId, status } });
    } catch (error) {
      alertFailedWrite(error, { toast, title: GENERAL_ERROR_MESSAGE });
    }
  });
}
