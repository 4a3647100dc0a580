/*
 * Lets an employee enter the ID of a user to act as, or clear it to be themselves again. The typed
 * text stays local until it is saved; the thunk then checks the ID with the server and stores it,
 * and an alert tells the outcome.
 */
import { CombinedGraphQLErrors } from '@apollo/client/errors';
import { useState } from 'react';
import { InputRow } from '@/components/forms/InputRow';
import { RowGroup } from '@/components/forms/RowGroup';
import { QelButton } from '@/components/qel/QelButton';
import { useLoading } from '@/lib/hooks/useLoading';
import { showAlert } from '@/platform/alert';
import { getActAsUserId } from '@/state/appSettings/selectors';
import { useDispatch, useSelector } from '@/state/hooks';
import { getIsEmployee } from '@/state/user/selectors';
import { DEFAULT_ERROR_MESSAGE } from '@common/rules/texts';
import { changeActAsUser } from './thunks';

/** For those who support the app. Others see it only to end what is set on this device. */
export function ActAsUserRows() {
  const dispatch = useDispatch();
  const stored = useSelector(getActAsUserId) ?? '';
  const mayAct = useSelector(getIsEmployee);
  const [id, setId] = useState(stored);

  // Nothing is shown when the thunk gives undefined, which happens for an unchanged ID or when a
  // later change overtook this one. The keyboard's submit reaches this even while the button is
  // disabled, so the thunk's own comparison matters.
  const [isSaving, save] = useLoading(async () => {
    try {
      const action = await dispatch(changeActAsUser(id));
      if (action) {
        showAlert('Restart App', `You successfully ${action} the act-as-user ID. Restart to see the changes.`);
      }
    } catch (error) {
      // GraphQL errors carry the server's reason, which is shown as it is; other failures get the
      // default text.
      const isRefused = CombinedGraphQLErrors.is(error);
      showAlert('You can’t act as this user', isRefused ? error.errors[0]?.message : DEFAULT_ERROR_MESSAGE);
    }
  });

  if (!mayAct && !stored) return null;
  return (
    <>
      <RowGroup title="Act as user">
        <InputRow.Text
          labelOnTop
          showDivider
          title="User ID"
          placeholder="Yourself"
          value={id}
          autoCapitalize="none"
          autoCorrect={false}
          onChange={setId}
          onSubmit={() => void save()}
        />
      </RowGroup>
      <QelButton disabled={isSaving || id.trim() === stored} isLoading={isSaving} onPress={() => void save()}>
        {stored && !id.trim() ? 'Act as yourself again' : 'Act as this user'}
      </QelButton>
    </>
  );
}
