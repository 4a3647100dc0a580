/*
 * Wraps a Touchable so that a press leads to the account's detail screen.
 */
import type { GestureResponderEvent } from 'react-native';
import { Touchable, type TouchableProps } from '@/components/kit/buttons/Touchable';
import { useNavigation } from '@/navigation/useNavigation';
import { AccountDetailScreenRoute } from '@/screens/accounts/routes';

/** Opens an account from its name. */
export function AccountLinkTouchable({ accountId, onPress, ...props }: TouchableProps & { accountId: string }) {
  const { push } = useNavigation();

  function open(event: GestureResponderEvent) {
    // The caller's handler runs first, and the navigation follows whatever it returns.
    onPress?.(event);
    push(AccountDetailScreenRoute, { accountId });
  }

  // onPress comes after the spread, so nothing in the props can replace the navigation.
  return <Touchable {...props} onPress={open} />;
}
