/*
 * Lays avatars in an overlapping row, capped at a maximum, with the remainder counted in one extra
 * avatar.
 */
import { Children, cloneElement, isValidElement } from 'react';
import { tv } from '@/theme/classNames';
import { QelAvatar, type QelAvatarProps, type QelAvatarSize } from './QelAvatar';
import { QelView, type QelViewProps } from './QelView';

const slots = tv({ slots: { root: 'flex-row items-center', item: 'rounded-round bg-background-primary p-0.5' } })();

export type QelAvatarGroupProps = QelViewProps & {
  size?: QelAvatarSize;
  /** How many avatars show before the rest become a counter. */
  max?: number;
};

export function QelAvatarGroup({ size, max = Infinity, className, children, ...props }: QelAvatarGroupProps) {
  // toArray drops null and gives the elements keys, which the wrappers below reuse; the filter
  // then drops text.
  const avatars = Children.toArray(children).filter(isValidElement<QelAvatarProps>);
  // A negative cap must become 0, since slice(0, -1) would still show all but the last. An
  // avatar's own size wins over the group's.
  const items = avatars
    .slice(0, Math.max(0, max))
    .map((avatar) => cloneElement(avatar, { size: avatar.props.size ?? size }));
  // Six avatars with a cap of 4 give '+2'.
  const overflow = avatars.length - items.length;
  if (overflow > 0) {
    items.push(
      <QelAvatar key="overflow" size={size} fallback={`+${overflow}`} accessibilityLabel={`${overflow} more`} />,
    );
  }

  return (
    <QelView {...props} className={slots.root({ className })}>
      {items.map((item, index) => (
        <QelView key={item.key} className={slots.item({ className: index > 0 && '-ml-2' })}>
          {item}
        </QelView>
      ))}
    </QelView>
  );
}
