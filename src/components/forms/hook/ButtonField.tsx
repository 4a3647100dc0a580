import type { ReactNode } from 'react';
import { GenericFormControl } from './GenericFormControl';
import { useMobileField, type MobileFieldProps } from './useMobileField';

export type ButtonFieldProps = MobileFieldProps<unknown> & { onPress: () => void; children?: ReactNode };

/** A field whose value the caller writes, usually from a screen that the press opens. */
export function ButtonField({ onPress, children, ...props }: ButtonFieldProps) {
  const { formControlProps } = useMobileField(props);

  // Not marked as focused by its press: nothing would ever take the mark away.
  return (
    <GenericFormControl {...formControlProps} rightIcon="chevron-down" onPress={onPress}>
      {children}
    </GenericFormControl>
  );
}
