import type { PropsWithChildren } from 'react';
import { useModalLabel } from '@/navigation/useModalLabel';
import { QelSpinner } from '../qel/QelSpinner';
import { QelText } from '../qel/QelText';
import { QelView } from '../qel/QelView';

type Props = PropsWithChildren<{
  title: string;
  /** What is being changed. */
  subject: string;
  isSaving?: boolean;
}>;

/** The top of a screen that changes one value of a record. It lies under a transparent bar, whose button closes it. */
export function ChooserHeader({ title, subject, isSaving, children }: Props) {
  useModalLabel(title);
  return (
    <QelView className="gap-sm border-b border-divider-primary bg-background-primary p-default">
      <QelView className="gap-3xs pr-4xl">
        <QelText role="heading" size="xs" weight="bold" color="secondary" className="uppercase tracking-wide">
          {title}
        </QelText>
        <QelView className="flex-row items-center gap-xs">
          <QelText size="20" weight="medium" numberOfLines={1} className="shrink">
            {subject}
          </QelText>
          {isSaving && <QelSpinner size="xs" />}
        </QelView>
      </QelView>
      {children}
    </QelView>
  );
}
