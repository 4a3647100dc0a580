import { useEffect, useEffectEvent } from 'react';
import { onWriteAnswered, type Write } from '@/lib/graphQl/writes';

/** Runs `callback` whenever the server has answered a write to transactions, on whichever screen it was made. */
export function useAfterTransactionWrites(callback: (write: Write) => unknown) {
  const run = useEffectEvent(callback);
  useEffect(() => onWriteAnswered((write) => write.operationName.includes('Transaction') && run(write)), []);
}
