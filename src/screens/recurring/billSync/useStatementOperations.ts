import { useWrite } from '@/lib/graphQl/useWrite';
import { UPDATE_LIABILITY_STATEMENT, UPDATE_LIABILITY_STATEMENT_PAYMENT_STATUS } from './documents';

/** The writes to one statement of a synced bill. Each rejects unless the server did it. */
export function useStatementOperations() {
  const updateAmount = useWrite(UPDATE_LIABILITY_STATEMENT);
  const updatePaid = useWrite(UPDATE_LIABILITY_STATEMENT_PAYMENT_STATUS);

  /** Those to one statement go out one after another. */
  const inOrder = (statementId: string) => ({ orderKey: `statement ${statementId}` });

  return {
    changeAmount: (creditReportLiabilityStatementId: string, userBillAmount: number) =>
      updateAmount(
        { creditReportLiabilityStatementId, userBillAmount: String(userBillAmount) },
        inOrder(creditReportLiabilityStatementId),
      ),
    /** Back to what the credit report says. */
    restoreAmount: (creditReportLiabilityStatementId: string) =>
      updateAmount(
        { creditReportLiabilityStatementId, revertToOriginal: true },
        inOrder(creditReportLiabilityStatementId),
      ),
    markPaid: (creditReportLiabilityStatementId: string, isPaid: boolean) =>
      updatePaid({ creditReportLiabilityStatementId, isPaid }, inOrder(creditReportLiabilityStatementId)),
  };
}
