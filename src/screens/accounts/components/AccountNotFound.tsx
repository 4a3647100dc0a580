/*
 * Fills the place of an account's detail when the server answers that there is none.
 */
import { Empty } from '@/components/kit/feedback/Empty';

export function AccountNotFound() {
  return <Empty icon="search" title="Account not found" subtitle="It may have been deleted." />;
}
