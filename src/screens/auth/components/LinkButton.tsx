/*
 * A centred text link that can be pressed. Callers may replace the size and colour, since their
 * props are spread last, but not the weight or alignment.
 */
import { Touchable } from '@/components/kit/buttons/Touchable';
import { QelText, type QelTextProps } from '@/components/qel/QelText';

type Props = Pick<QelTextProps, 'children' | 'size' | 'color'> & { onPress: () => void };

export function LinkButton({ onPress, ...textProps }: Props) {
  return (
    <Touchable useMinimumArea onPress={onPress} className="self-center">
      <QelText color="link" weight="medium" className="text-center" {...textProps} />
    </Touchable>
  );
}
