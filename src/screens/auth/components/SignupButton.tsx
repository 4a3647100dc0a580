import { QelButton, type QelButtonProps } from '@/components/qel/QelButton';
import { cn } from '@/theme/classNames';

export const BUTTON_HEIGHT_IN_SIGNUP = 44;
/** The buttons fill their column, so little padding leaves a long label the most room on a narrow phone. */
export const SIGNUP_BUTTON_CLASS = 'h-11 min-w-28 px-2xs';

export function SignupButton({ className, ...props }: QelButtonProps) {
  return <QelButton variant="primary" size="lg" {...props} className={cn(SIGNUP_BUTTON_CLASS, className)} />;
}
