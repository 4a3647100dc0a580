/*
 * Renders rows inside a `Form` and follows a choice from its initial value through the pills and
 * the opened list to the submitted values. The second test covers the row that offers a retry in
 * place of the list. `opened` records which screens the rows have pushed.
 */
import { act, fireEvent, screen } from '@testing-library/react-native';
import { View } from 'react-native';
import { renderWithApp } from '@test/renderWithApp';
import { Form } from '../Form';
import type { ListSelectScreenProps } from '../listSelect/ListSelectScreen';
import { FormFilterPill } from './FormFilterPill';
import { FormOptionsFilterRow } from './FormOptionsFilterRow';

/**
 * Both kinds of icon are given, so that the submitted values can show that neither is stored.
 */
const TAX = { title: 'Tax', value: 'tax', icon: <View />, smallIcon: <View /> };
const GIFT = { title: 'Gift', value: 'gift', icon: <View />, smallIcon: <View /> };

test('a filter from a link gets its pills once the options load, and is stored without icons', async () => {
  const onSubmit = jest.fn();
  // The same form before and after loading: a rerender with `false` keeps the field's value and
  // changes just the options.
  const filters = (isLoading: boolean) => (
    <Form initialValues={{ tags: [{ value: 'tax' }] }} onSubmit={onSubmit}>
      <FormOptionsFilterRow
        name="tags"
        options={isLoading ? [] : [TAX, GIFT]}
        isLoadingOptions={isLoading}
        subtitle={<FormFilterPill fieldName="tags" />}
      />
      <Form.Button title="Apply" />
    </Form>
  );
  const { opened } = await renderWithApp(filters(true));
  // The link is disabled while its options load, so this press must push nothing.
  await fireEvent.press(screen.getByText('Loading...'));
  expect(opened).toEqual([]);

  // Only now can 'tax' be matched with an option, which gives the pill the title that its button
  // is found by.
  await screen.rerender(filters(false));
  expect(screen.getByRole('button', { name: 'Remove Tax' })).toBeOnTheScreen();

  await fireEvent.press(screen.getByText('Tags'));
  const list: ListSelectScreenProps | undefined = opened[0]?.props;
  // Stands in for choosing in the list: it calls the callback that the row handed over, with
  // options that still carry their icons.
  await act(() => list?.onChangeSelected?.([TAX, GIFT]));
  await fireEvent.press(screen.getByRole('button', { name: 'Remove Tax' }));
  await fireEvent.press(screen.getByRole('button', { name: 'Apply' }));
  // Tax went with its pill. Gift stays, without `icon` and `smallIcon`, which were dropped when
  // the choice was stored.
  expect(onSubmit.mock.lastCall?.[0]).toEqual({ tags: [{ title: 'Gift', value: 'gift' }] });
});

test('options that could not be loaded are asked for again, and open no empty list', async () => {
  const retry = jest.fn();
  const { opened } = await renderWithApp(
    <Form initialValues={{ tags: [] }} onSubmit={jest.fn()}>
      <FormOptionsFilterRow name="tags" options={[]} onRetryOptions={retry} />
    </Form>,
  );
  // `onRetryOptions` alone brings up this text; an empty `options` array would not.
  await fireEvent.press(screen.getByText("Couldn't load the list. Try again"));
  expect(retry).toHaveBeenCalledTimes(1);
  expect(opened).toEqual([]);
});
