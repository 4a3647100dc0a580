import { useToast } from '@/components/qel/useToast';
import { TransactionRuleToast } from './TransactionRuleToast';

/** For the screens that edit one transaction: `open` after the edit has been saved, with `close` as its `onPress`. */
export const useRuleToast = () => useToast(TransactionRuleToast);
