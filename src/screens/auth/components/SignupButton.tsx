import { QelButton, type QelButtonProps } from '@/components/qel/QelButton';
import { cn } from '@/theme/classNames';

export const BUTTON_HEIGHT_IN_SIGNUP = 44;
export const BUTTON_HEIGHT_CLASS = 'h-11';

export function SignupButton({ className, ...props }: QelButtonProps) {
  return <QelButton variant="primary" size="lg" {...props} className={cn(BUTTON_HEIGHT_CLASS, className)} />;
}
