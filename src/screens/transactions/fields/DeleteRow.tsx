/*
 * Draws a centred, danger-coloured button row for deleting something. A press goes straight to the
 * caller, so a confirmation, if wanted, belongs in its handler.
 */
import { RowGroup } from '@/components/forms/RowGroup';
import { Icon } from '@/components/kit/media/Icon';
import { QelPressable } from '@/components/qel/QelPressable';
import { QelSpinner } from '@/components/qel/QelSpinner';
import { QelText } from '@/components/qel/QelText';

/**
 * While pending, the press is disabled and a spinner replaces the trash icon; the title stays, and
 * so does the label.
 */
export function DeleteRow({ title, isPending, onPress }: { title: string; isPending?: boolean; onPress: () => void }) {
  return (
    <RowGroup>
      <QelPressable
        aria-label={title}
        disabled={isPending}
        onPress={onPress}
        className="min-h-14 flex-row items-center justify-center gap-xs active:bg-background-primary-hover web:hover:bg-background-primary-hover"
      >
        {isPending ? <QelSpinner size="sm" /> : <Icon name="trash" color="content.danger" />}
        <QelText weight="medium" color="danger">
          {title}
        </QelText>
      </QelPressable>
    </RowGroup>
  );
}
