/** A statement that the server has read. Both days are ISO dates. */
export interface Statement {
  id: string;
  accountId: string;
  startDate: string | null;
  endDate: string | null;
  transactionCount: number;
}

export interface StatementResponse {
  id: string;
  account_id: string;
  start_date: string | null;
  end_date: string | null;
  transaction_count: number;
}

export const convertRestResponseToStatement = (response: StatementResponse): Statement => ({
  id: response.id,
  accountId: response.account_id,
  startDate: response.start_date,
  endDate: response.end_date,
  transactionCount: response.transaction_count,
});
