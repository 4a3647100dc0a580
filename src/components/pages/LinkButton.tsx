import { Touchable } from '@/components/kit/buttons/Touchable';
import { QelText, type QelTextProps } from '@/components/qel/QelText';
import { keepFocusProps } from '@/platform/inputProps';

type Props = Pick<QelTextProps, 'children' | 'size' | 'color'> & { onPress: () => void };

/** A click leaves the focus in the form, so whoever comes back with a code can type on. */
export function LinkButton({ onPress, ...textProps }: Props) {
  return (
    <Touchable useMinimumArea onPress={onPress} className="self-center" {...keepFocusProps}>
      <QelText color="link" weight="medium" className="text-center" {...textProps} />
    </Touchable>
  );
}
