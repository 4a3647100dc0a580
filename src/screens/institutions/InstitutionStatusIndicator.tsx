/*
 * Turns an institution's status into the title and the themed color of a `StatusIndicator`.
 * Callers can set just `dotOnly` and `style`, so the two always follow the status.
 */
import { useTheme } from '@/theme/useTheme';
import { getColorForStatus, TITLE_FOR_STATUS, type InstitutionStatus } from './institutionStatus';
import { StatusIndicator, type StatusIndicatorProps } from './StatusIndicator';

type Props = Pick<StatusIndicatorProps, 'dotOnly' | 'style'> & { status: InstitutionStatus };

export function InstitutionStatusIndicator({ status, ...props }: Props) {
  const theme = useTheme();
  return <StatusIndicator title={TITLE_FOR_STATUS[status]} color={getColorForStatus(status, theme)} {...props} />;
}
