import { act, fireEvent, render, screen, userEvent } from '@testing-library/react-native';
import type { ReactElement } from 'react';
import { QelButton } from '@/components/qel/QelButton';
import { triggerHaptic } from '@/platform/haptics';
import { Switch } from '../inputs/Switch';
import { Button } from './Button';
import { IconButton } from './IconButton';
import { LegacyGradientButton } from './LegacyGradientButton';
import { PrimaryButton } from './PrimaryButton';
import { Touchable } from './Touchable';

jest.mock('@/platform/haptics');

type State = { onPress: () => void; pending?: boolean; disabled?: boolean };

describe.each<[string, (state: State) => ReactElement]>([
  ['PrimaryButton', (state) => <PrimaryButton {...state}>Save</PrimaryButton>],
  ['Button', (state) => <Button {...state} text="Save" />],
  ['LegacyGradientButton', (state) => <LegacyGradientButton {...state} text="Save" />],
  ['IconButton', (state) => <IconButton {...state} icon="check" accessibilityLabel="Save" />],
  [
    'QelButton',
    ({ pending, disabled, onPress }) => (
      <QelButton isLoading={pending} disabled={disabled} onPress={onPress}>
        Save
      </QelButton>
    ),
  ],
])('%s', (_, draw) => {
  test.each([
    [{}, 1],
    [{ disabled: true }, 0],
    [{ pending: true }, 0],
  ])('with %j keeps its name and takes %d presses', async (state, presses) => {
    const onPress = jest.fn();
    await render(draw({ ...state, onPress }));
    await userEvent.press(screen.getByRole('button', { name: /Save/, ...('pending' in state && { busy: true }) }));
    expect(onPress).toHaveBeenCalledTimes(presses);
  });
});

test('a second press counts only once the first has been drawn', async () => {
  const onPress = jest.fn();
  await render(<QelButton onPress={onPress}>Save</QelButton>);
  const { onClick } = screen.getByRole('button').props as { onClick: (event: object) => void };
  await act(() => [{}, {}].forEach(onClick));
  expect(onPress).toHaveBeenCalledTimes(1);
  await fireEvent.press(screen.getByRole('button'));
  expect(onPress).toHaveBeenCalledTimes(2);
});

test('a small touchable grows to 44 points and ticks when pressed', async () => {
  await render(<Touchable useMinimumArea hapticFeedback onPress={jest.fn()} />);
  await fireEvent(screen.getByRole('button'), 'layout', { nativeEvent: { layout: { width: 100, height: 20 } } });
  expect(screen.getByRole('button')).toHaveProp('hitSlop', { left: 0, right: 0, top: 12, bottom: 12 });

  await userEvent.press(screen.getByRole('button'));
  expect(triggerHaptic).toHaveBeenCalledTimes(1);
});

test('a switch reports the opposite of what it shows', async () => {
  const onValueChange = jest.fn();
  await render(<Switch value accessibilityLabel="Alerts" onValueChange={onValueChange} />);
  await userEvent.press(screen.getByRole('switch', { name: 'Alerts', checked: true }));
  expect(onValueChange).toHaveBeenCalledWith(false);
});
