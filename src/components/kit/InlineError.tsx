import { ERROR_MESSAGES, ERROR_TITLES } from '@common/copy/errors';
import { QelEmpty, type QelEmptyProps } from '../qel/QelEmpty';
import { QelAlertTriangleIcon } from '../qel/QelIcon';

type Props = Omit<QelEmptyProps, 'icon' | 'variant'> & { message?: string };

/** What a card or widget shows in place of data that failed to load. */
export function InlineError({ title = ERROR_TITLES.DEFAULT, message = ERROR_MESSAGES.DEFAULT, ...props }: Props) {
  return (
    <QelEmpty
      role="alert"
      title={title}
      description={message}
      {...props}
      icon={<QelAlertTriangleIcon />}
      variant="danger"
    />
  );
}
