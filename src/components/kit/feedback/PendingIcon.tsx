import { Icon, type IconProps } from '../media/Icon';
import { RotateView } from '../motion/RotateView';

/** What a button shows in place of its content while its action runs. */
export function PendingIcon(props: Pick<IconProps, 'size' | 'color' | 'style'>) {
  return (
    <RotateView>
      <Icon name="loader" {...props} />
    </RotateView>
  );
}
