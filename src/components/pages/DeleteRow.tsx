/*
 * Draws a centred button in the danger colour as a card of its own. While the action is pending, a
 * spinner takes the place of the icon and the row is announced as busy.
 */
import { useCSSColorVariable } from '@/theme/useCSSColorVariable';
import { RowGroup } from '../forms/RowGroup';
import { Icon, type IconName } from '../kit/media/Icon';
import { QelPressable } from '../qel/QelPressable';
import { QelSpinner } from '../qel/QelSpinner';
import { QelText } from '../qel/QelText';

/**
 * `isPending` changes only what is shown and announced. To stop further presses, the caller has to
 * set `disabled` as well.
 */
type Props = { title: string; icon?: IconName; isPending?: boolean; disabled?: boolean; onPress: () => void };

/** The last card of a detail or an editor. */
export function DeleteRow({ title, icon = 'trash', isPending, disabled, onPress }: Props) {
  // The spinner takes a colour value, whereas the icon and the text take names, so the variable is
  // looked up here.
  const ink = useCSSColorVariable('content.danger');
  return (
    <RowGroup>
      <QelPressable
        aria-label={title}
        aria-busy={isPending}
        disabled={disabled}
        onPress={onPress}
        className="min-h-14 flex-row items-center justify-center gap-xs active:bg-background-primary-hover web:hover:bg-background-primary-hover"
      >
        {isPending ? <QelSpinner size="sm" colorValue={ink} /> : <Icon name={icon} color="content.danger" />}
        <QelText weight="medium" color="danger">
          {title}
        </QelText>
      </QelPressable>
    </RowGroup>
  );
}
