import { QelToast } from '@/components/qel/QelToast';
import { useToast, type ToastOptions } from '@/components/qel/useToast';

/** A toast that leaves the field of the chat in sight, also over a tab bar. */
export const useChatToast = (options?: ToastOptions) => useToast(QelToast, { clearance: 190, ...options });
