/*
 * Lets the tester pick the backend the app talks to, and shows the address now in use. The picker
 * and the address field hold a local choice beside the stored one. Nothing is stored until the
 * confirmation is accepted, and the thunk then signs out and changes the endpoint. Cancelling or
 * dismissing the alert puts both local values back to the stored ones.
 */
import { useState } from 'react';
import { InputRow } from '@/components/forms/InputRow';
import { RowGroup } from '@/components/forms/RowGroup';
import { QelButton } from '@/components/qel/QelButton';
import { QelText } from '@/components/qel/QelText';
import { showAlert } from '@/platform/alert';
import { isIOS } from '@/platform/device';
import { getApiUrl, getEnvironment } from '@/state/appSettings/selectors';
import type { Environment } from '@/state/appSettings/slice';
import { useDispatch, useSelector } from '@/state/hooks';
import { isAllowedEndpoint } from './isAllowedEndpoint';
import { changeEnvironment } from './thunks';

const ENVIRONMENTS: { value: Environment; label: string }[] = [
  { value: 'production', label: 'Production' },
  { value: 'staging', label: 'Staging' },
  { value: 'local', label: 'Local' },
  { value: 'custom', label: 'Custom' },
];

export function EnvironmentRows() {
  const dispatch = useDispatch();
  const stored = useSelector(getEnvironment) ?? 'production';
  const storedEndpoint = useSelector((state) => state.appSettings.customBackendEndpoint) ?? '';
  const apiUrl = useSelector(getApiUrl);
  const [chosen, setChosen] = useState(stored);
  const [endpoint, setEndpoint] = useState(storedEndpoint);
  const trimmed = endpoint.trim();
  // The address alone isn't enough to compare: with staging stored and an old custom address kept,
  // confirming that same address is still a change, because the environment becomes custom.
  const isUnchanged = stored === 'custom' && trimmed === storedEndpoint;

  function ask(environment: Environment, address?: string) {
    // Shared by the Cancel button and by dismissal, so that the picker never goes on showing an
    // environment that was turned down.
    const reset = () => {
      setChosen(stored);
      setEndpoint(storedEndpoint);
    };
    showAlert(
      'Confirm',
      'By changing the environment you will switch to a new backend endpoint and be logged out.',
      [
        { text: 'Cancel', style: 'cancel', onPress: reset },
        {
          text: 'Change',
          style: 'destructive',
          onPress: () => void dispatch(changeEnvironment(environment, address)),
        },
      ],
      { onDismiss: reset },
    );
  }

  // The picker hands over an unknown value, so it is looked up among the options, which also
  // narrows its type. Picking what is already chosen does nothing. Going back to the stored
  // environment, say from custom to a stored staging, only hides the address field and asks
  // nothing. For other fixed environments the kept custom address is passed along, so it isn't
  // lost by the switch.
  function choose(value: unknown) {
    const environment = ENVIRONMENTS.find((option) => option.value === value)?.value;
    if (!environment || environment === chosen) return;
    setChosen(environment);
    // A custom one is asked for once its address is there.
    if (environment !== 'custom' && environment !== stored) ask(environment, storedEndpoint || undefined);
  }

  // Reached from the button and from the keyboard. The check comes before the question, so an
  // address that fails it never gets as far as the thunk, and the typed text stays for correction.
  function confirmEndpoint() {
    if (isAllowedEndpoint(trimmed)) return ask('custom', trimmed);
    showAlert(
      "This address can't be used",
      'It must begin with https://. Only this device and your own network may be reached by http://.',
    );
  }

  return (
    <>
      <RowGroup title="Environment">
        <InputRow.Picker showDivider title="Backend" options={ENVIRONMENTS} value={chosen} onChange={choose} />
        {chosen === 'custom' && (
          <InputRow.Text
            labelOnTop
            showDivider
            title="Address"
            placeholder="https://api.example.com"
            value={endpoint}
            autoCapitalize="none"
            autoCorrect={false}
            keyboardType="url"
            onChange={setEndpoint}
            onSubmit={isUnchanged ? undefined : confirmEndpoint}
          />
        )}
      </RowGroup>
      {chosen === 'custom' && (
        <QelButton disabled={!trimmed || isUnchanged} onPress={confirmEndpoint}>
          Use this address
        </QelButton>
      )}
      <QelText
        size="xs"
        color="secondary"
        className="px-default"
        style={{ fontFamily: isIOS ? 'Courier' : 'monospace' }}
      >
        {apiUrl || 'No address'}
      </QelText>
    </>
  );
}
