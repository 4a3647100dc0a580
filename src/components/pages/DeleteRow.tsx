import { RowGroup } from '../forms/RowGroup';
import { Icon } from '../kit/media/Icon';
import { QelPressable } from '../qel/QelPressable';
import { QelSpinner } from '../qel/QelSpinner';
import { QelText } from '../qel/QelText';

type Props = { title: string; isPending?: boolean; disabled?: boolean; onPress: () => void };

/** The last card of a detail or an editor. */
export function DeleteRow({ title, isPending, disabled, onPress }: Props) {
  return (
    <RowGroup>
      <QelPressable
        aria-label={title}
        disabled={disabled || isPending}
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
