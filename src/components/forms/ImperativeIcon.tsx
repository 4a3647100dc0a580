import { useImperativeHandle, useState, type Ref } from 'react';
import { Icon, type IconProps } from '@/components/kit/media/Icon';

type Look = Partial<Pick<IconProps, 'name' | 'color'>>;

export type ImperativeIconHandle = { set: (look: Look) => void };

type Props = Pick<IconProps, 'name' | 'color' | 'size' | 'style'> & { ref?: Ref<ImperativeIconHandle> };

/** An icon that can follow a gesture: `set` redraws it alone, and holds until its owner renders again. */
export function ImperativeIcon(props: Props) {
  const [override, setOverride] = useState<{ look: Look; over: Props }>();
  useImperativeHandle(props.ref, () => ({ set: (look) => setOverride({ look, over: props }) }), [props]);

  const look = override?.over === props ? override.look : {};
  return (
    <Icon name={look.name ?? props.name} color={look.color ?? props.color} size={props.size} style={props.style} />
  );
}
