import { formatThousands } from '@common/lib/numbers';
import { pluralize } from '@common/lib/pluralize';

/** "1 transaction", "1,234 transactions". */
export const countTransactions = (count: number) => `${formatThousands(count)} ${pluralize('transaction', count)}`;
