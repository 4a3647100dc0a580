/*
 * Divides a row's props into four groups by three fixed key lists. The lists share no key, so a
 * prop lands in one group only, and one that no list names falls through to inputProps. A new prop
 * for the row, label or value therefore has to be added to its list, or it reaches the input. For
 * example, type, title, value and multiline go to row, labelProps, valueProps and inputProps in
 * turn.
 */
import { omit, pick } from 'es-toolkit';
import type { InputRowProps } from './types';

const LABEL_KEYS = [
  'title',
  'titleStyle',
  'titleLines',
  'required',
  'hideRequiredIndicator',
  'tooltip',
  'labelWrap',
  'labelAreaStyle',
] as const;

const VALUE_KEYS = [
  'value',
  'placeholder',
  'placeholderIcon',
  'placeholderStyle',
  'showPlaceholderAsValue',
  'icon',
  'valueStyle',
  'primitiveValueProps',
  'options',
  'dateFormat',
] as const;

const ROW_KEYS = [
  'type',
  'hideLabel',
  'labelOnTop',
  'disabled',
  'loading',
  'colors',
  'minDate',
  'maxDate',
  'hideChevron',
  'alwaysShowChevron',
  'chevronPlacement',
  'chevronSize',
  'chevronStyle',
  'showDivider',
  'error',
  'description',
  'children',
  'style',
  'touchableStyle',
  'editableAreaStyle',
  'testID',
  'accessible',
  'onChange',
  'onFocus',
  'onBlur',
  'onPress',
  'onSubmit',
] as const;

/** Shares a row's props out among its parts. Whatever none of them claims is meant for the input. */
export function splitRowProps(props: Omit<InputRowProps, 'ref'>) {
  return {
    row: pick(props, ROW_KEYS),
    labelProps: pick(props, LABEL_KEYS),
    valueProps: pick(props, VALUE_KEYS),
    inputProps: omit(props, [...ROW_KEYS, ...LABEL_KEYS, ...VALUE_KEYS]),
  };
}
