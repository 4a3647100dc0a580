import { AccountTypeName } from '../../constants/accounts';

const DEBT_TYPES: readonly string[] = [AccountTypeName.CREDIT, AccountTypeName.LOAN];

/** Whether money came into a debt account, which is what pays a debt down. */
export const isDebtPayment = (amount: number, accountTypeName: string) =>
  amount > 0 && DEBT_TYPES.includes(accountTypeName);
