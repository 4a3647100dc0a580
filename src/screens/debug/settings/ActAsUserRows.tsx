import { useState } from 'react';
import { InputRow } from '@/components/forms/InputRow';
import { RowGroup } from '@/components/forms/RowGroup';
import { QelButton } from '@/components/qel/QelButton';
import { useLoading } from '@/lib/hooks/useLoading';
import { showAlert } from '@/platform/alert';
import { getActAsUserId } from '@/state/appSettings/selectors';
import { useDispatch, useSelector } from '@/state/hooks';
import { changeActAsUser } from './thunks';

export function ActAsUserRows() {
  const dispatch = useDispatch();
  const stored = useSelector(getActAsUserId) ?? '';
  const [id, setId] = useState(stored);

  const [isSaving, save] = useLoading(async () => {
    const action = await dispatch(changeActAsUser(id));
    if (action) {
      showAlert('Restart App', `You successfully ${action} the act-as-user ID. Restart to see the changes.`);
    }
  });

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
