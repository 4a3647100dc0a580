import { useEffect, useEffectEvent } from 'react';
import { onWriteAnswered } from '@/lib/graphQl/writes';

/** A transaction that is added, changed or deleted moves a manual account's balance, wherever that is done. */
export function useAfterTransactionWrites(callback: () => unknown) {
  const run = useEffectEvent(callback);
  useEffect(() => onWriteAnswered((operationName) => operationName.includes('Transaction') && run()), []);
}
