import { useContext } from 'react';
import { Field } from '@/components/forms/Field';
import { InputRow } from '@/components/forms/InputRow';
import { RowGroup } from '@/components/forms/RowGroup';
import { DeleteRow } from '@/components/pages/DeleteRow';
import { EditorForm } from '@/components/pages/EditorForm';
import { Screen } from '@/components/kit/layout/Screen';
import { SplitContext } from '@/lib/flags/SplitContext';
import { DEFAULT_SPLIT_TREATMENT_VALUE } from '@/lib/flags/useSplitTreatments';
import { useNavigation } from '@/navigation/useNavigation';
import { getFeatureFlagOverrides, getFeatureFlagPins } from '@/state/employee/selectors';
import { setFeatureFlagOverride, setFeatureFlagPin } from '@/state/employee/slice';
import { useDispatch, useSelector } from '@/state/hooks';

export function DebugFeatureFlagScreen({ name }: { name: string }) {
  const dispatch = useDispatch();
  const { goBack } = useNavigation();
  const override = useSelector(getFeatureFlagOverrides)[name];
  const isPinned = useSelector(getFeatureFlagPins)[name] ?? false;
  const served = useContext(SplitContext).user.treatments[name]?.treatment ?? DEFAULT_SPLIT_TREATMENT_VALUE;

  function save(treatment?: string) {
    dispatch(setFeatureFlagOverride({ flag: name, treatment }));
    goBack();
  }

  return (
    <Screen>
      <EditorForm
        title={name}
        submitTitle="Override"
        initialValues={{ treatment: override ?? served }}
        onSubmit={({ treatment }) => save(treatment.trim())}
      >
        <RowGroup>
          <Field.Text
            name="treatment"
            required
            autoFocus
            autoCapitalize="none"
            autoCorrect={false}
            description={`The flag service says “${served}”. Usual treatments are on, off, ca and va.`}
          />
        </RowGroup>
        <RowGroup>
          <InputRow.Switch
            title="Pin"
            description="Pinned flags stand first in the list."
            value={isPinned}
            onChange={(pin) => dispatch(setFeatureFlagPin({ flag: name, pin }))}
          />
        </RowGroup>
        {!!override && <DeleteRow icon="rotate-ccw" title="Reset" onPress={() => save()} />}
      </EditorForm>
    </Screen>
  );
}
