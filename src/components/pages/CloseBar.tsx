import { Keyboard } from 'react-native';
import { NavBar } from '@/navigation/bars/NavBar';
import type { NavBarButton } from '@/navigation/bars/useNavigationButtonOptions';
import { useNavigation } from '@/navigation/useNavigation';

export type CloseBarProps = {
  title?: string;
  /** A spinner takes the place of the X while the screen can't be left. */
  isBusy?: boolean;
  onClose?: () => void;
  /** Before the X. */
  action?: NavBarButton | false;
};

/** The top bar of a screen that is closed rather than left: its title, and the X on the right. */
export function CloseBar({ title, isBusy, onClose, action }: CloseBarProps) {
  const { goBack } = useNavigation();
  const close = () => {
    Keyboard.dismiss();
    (onClose ?? goBack)();
  };
  return <NavBar title={title} right={[action, { icon: 'x', pending: isBusy, onPress: close }]} />;
}
