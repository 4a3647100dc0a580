import { TextRow } from './inputRow/TextRow';
import type { InputType } from './inputRow/types';
import { useFieldRow, type TypedFieldProps } from './useFieldRow';

/** `Field.Text` for those who sign in, who would otherwise wait for the sheets and calendars of the other types. */
export const TextField = (props: TypedFieldProps<typeof InputType.Text>) => <TextRow {...useFieldRow(props)} />;
