/*
 * Wraps the kit's close button for the review's screens: without an onPress it dismisses the
 * modal, and it stays in the layout's flow unless absolute pins it to the top right.
 */
import { Close as KitClose, type CloseProps } from '@/components/kit/buttons/Close';
import { useNavigation } from '@/navigation/useNavigation';

const ABSOLUTE = { position: 'absolute', right: 20, top: 52 } as const;

/** The review's own X. */
export function Close({
  absolute,
  color = 'content.white',
  onPress,
}: Pick<CloseProps, 'color'> & { absolute?: boolean; onPress?: () => void }) {
  const { dismissModal } = useNavigation();
  return <KitClose color={color} style={absolute && ABSOLUTE} onPress={onPress ?? dismissModal} />;
}
