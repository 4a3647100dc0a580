/*
 * Joins a labelled field and a select into one control: the field draws the label and the chevron,
 * the select hides its own chevron, and both are told whether they are disabled or inline. The
 * list screen takes the field's label as its title unless one is given, but only if the label is a
 * string, since it may also be an element.
 */
import { QelField, type QelFieldProps } from './QelField';
import { QelDynamicIcon } from './QelIcon';
import { QelSelect, type QelSelectProps } from './QelSelect';

export type QelSelectFieldProps<Multiple extends boolean = false> = Omit<
  QelFieldProps,
  'active' | 'trailing' | 'children'
> &
  Pick<
    QelSelectProps<Multiple>,
    'options' | 'value' | 'onValueChange' | 'multiple' | 'modal' | 'placeholder' | 'title'
  >;

export function QelSelectField<Multiple extends boolean = false>({
  options,
  value,
  onValueChange,
  multiple,
  modal,
  placeholder,
  title,
  ...field
}: QelSelectFieldProps<Multiple>) {
  return (
    <QelField
      {...field}
      trailing={<QelDynamicIcon name={modal ? 'chevron-down' : 'chevron-right'} color="content.secondary" />}
    >
      <QelSelect<Multiple>
        hideChevron
        options={options}
        value={value}
        onValueChange={onValueChange}
        multiple={multiple}
        modal={modal}
        placeholder={placeholder}
        title={title ?? (typeof field.label === 'string' ? field.label : undefined)}
        disabled={field.disabled}
        inline={field.inline}
      />
    </QelField>
  );
}
