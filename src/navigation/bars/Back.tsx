/*
 * Draws the back arrow of a top bar, which goes back unless the caller brings its own `onPress`.
 */
import { useNavigation } from '../useNavigation';
import { NavButton, type NavButtonProps } from './NavButton';

export function Back({ onPress, color }: Pick<NavButtonProps, 'onPress' | 'color'>) {
  const { goBack } = useNavigation();
  return <NavButton icon="arrow-left" color={color} onPress={onPress ?? goBack} />;
}
