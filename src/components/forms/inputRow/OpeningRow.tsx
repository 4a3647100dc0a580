import { useEffect, useEffectEvent, useImperativeHandle, useRef, type ComponentRef, type ReactNode } from 'react';
import type { View } from 'react-native';
import { isWeb } from '@/platform/device';
import { RowFrame } from './RowFrame';
import { getRowName } from './RowLabel';
import { RowPlaceholder, RowValue } from './RowValue';
import type { RowProps } from './types';

type Props = {
  row: RowProps;
  /** The value in words. */
  text: string;
  /** Stands in place of those words, and of the placeholder and the chevron. */
  children?: ReactNode;
  open?: () => void;
  close?: () => void;
  chooser?: ReactNode;
};

/** What the rows share that are buttons: each opens something to choose from. */
export function OpeningRow({ row, text, children, open, close, chooser }: Props) {
  const { value, placeholder, disabled } = row;
  const button = useRef<ComponentRef<typeof View>>(null);
  const hasValue = value !== undefined || row.showPlaceholderAsValue;

  function focus() {
    if (disabled) return;
    // So that a keyboard user who came by the return key carries on from this row.
    if (isWeb) button.current?.focus();
    open?.();
  }
  useImperativeHandle(row.ref, () => ({ focus, blur: () => close?.() }));
  const openOnMount = useEffectEvent(() => {
    if (row.autoFocus) focus();
  });
  useEffect(() => openOnMount(), []);

  return (
    <RowFrame
      row={row}
      chooser={chooser}
      hasChevron={!children && !row.hideChevron && !disabled && hasValue}
      button={{
        ref: button,
        name: [getRowName(row), text || placeholder].filter(Boolean).join(' '),
        isWordless: Boolean(children),
      }}
      onPress={() => {
        focus();
        row.onPress?.();
      }}
    >
      {children ?? (
        <>
          <RowValue row={row} text={text} />
          {!text && <RowPlaceholder row={row} />}
        </>
      )}
    </RowFrame>
  );
}
