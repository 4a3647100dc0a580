/*
 * Tests ListSelectScreen by its roles and labels, from a press to the callbacks and the closing of
 * the screen. Most of the set-up is two sections with one option each, and renderWithApp gives the
 * close mock that shows whether the screen was left.
 */
import { fireEvent, screen } from '@testing-library/react-native';
import { Alert } from 'react-native';
import { renderWithApp } from '@test/renderWithApp';
import { ListSelectScreen } from './ListSelectScreen';

/**
 * Has fields, to show that a choice remembered by its value alone gets its full record back.
 */
const RENT = { title: 'Rent', value: 'rent', fields: { id: 1 } };
const FUEL = { title: 'Fuel', value: 'fuel' };
const SECTIONS = [
  { title: 'Home', options: [RENT] },
  { title: 'Car', options: [FUEL] },
];

const press = (role: 'button' | 'checkbox' | 'radio', name: string) =>
  fireEvent.press(screen.getByRole(role, { name }));
const search = (text: string) => fireEvent.changeText(screen.getByLabelText('Search...'), text);

test('a single choice is reported once and closes the screen', async () => {
  const onChangeSelected = jest.fn();
  const { close } = await renderWithApp(
    <ListSelectScreen options={SECTIONS} allowMultiple={false} onChangeSelected={onChangeSelected} />,
  );
  await press('radio', 'Fuel');
  // The second press comes after the choice was confirmed and must be ignored.
  await press('radio', 'Fuel');
  expect(onChangeSelected.mock.calls).toEqual([[[FUEL]]]);
  expect(close).toHaveBeenCalledTimes(1);
});

test('choices outlast a search, and so does one that is no longer on offer', async () => {
  const onChangeSelected = jest.fn();
  const gone = { title: 'Gone', value: 'gone' };
  await renderWithApp(
    <ListSelectScreen options={SECTIONS} selected={[{ value: 'rent' }, gone]} onChangeSelected={onChangeSelected} />,
  );
  await search('FU');
  expect(screen.queryByText('Home')).toBeNull();
  await press('checkbox', 'Fuel');
  await press('button', 'Done');
  // Remembered choices keep their order and new ones go to the end. Rent was passed in as a value
  // only and comes back complete.
  expect(onChangeSelected).toHaveBeenCalledWith([RENT, gone, FUEL]);
});

test('a failed save is told, and can be tried again', async () => {
  const alert = jest.spyOn(Alert, 'alert');
  // Only the first call rejects. Later ones return undefined, which counts as a successful save.
  const onPressDone = jest.fn().mockRejectedValueOnce(new Error('Offline'));
  // Nothing is chosen here, so without alwaysShowFooter there would be no Done button.
  const { close } = await renderWithApp(
    <ListSelectScreen options={SECTIONS} alwaysShowFooter onPressDone={onPressDone} />,
  );
  await press('button', 'Done');
  expect(alert).toHaveBeenCalled();
  expect(close).not.toHaveBeenCalled();

  await press('button', 'Done');
  expect(close).toHaveBeenCalled();
});

test('fetched options follow the search, and recover from a failure', async () => {
  const fetchOptions = jest
    .fn((text: string) => Promise.resolve(text ? [FUEL] : [RENT]))
    .mockRejectedValueOnce(new Error('Offline'));
  await renderWithApp(<ListSelectScreen fetchOptions={fetchOptions} />);
  await fireEvent.press(await screen.findByRole('button', { name: 'Try again' }));
  expect(await screen.findByText('Rent')).toBeOnTheScreen();

  // "petrol" isn't part of the title Fuel, so this also shows that fetched results aren't filtered
  // again by title.
  await search('petrol');
  expect(await screen.findByText('Fuel')).toBeOnTheScreen();
});
