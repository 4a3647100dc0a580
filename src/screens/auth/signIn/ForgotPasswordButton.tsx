import { useFormContext } from '@/components/forms/FormContext';
import { Touchable } from '@/components/kit/buttons/Touchable';
import { QelText } from '@/components/qel/QelText';
import { useNavigation } from '@/navigation/useNavigation';
import { keepFocusProps } from '@/platform/inputProps';
import { ForgotPasswordScreenRoute } from '../routes';

/** Takes along the address typed into the enclosing form. */
export function ForgotPasswordButton() {
  const { values } = useFormContext<{ username?: string }>();
  const { push } = useNavigation();

  return (
    // Leaving an empty field would bring up its message and move this button from under the pointer.
    <Touchable
      {...keepFocusProps}
      onPress={() => push(ForgotPasswordScreenRoute, { username: values.username })}
      className="self-center rounded-md p-sm"
    >
      <QelText size="sm" weight="medium" color="secondary">
        Forgot password?
      </QelText>
    </Touchable>
  );
}
