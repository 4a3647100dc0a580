/*
 * Shows the chosen options' titles in a floating-label box and opens the list-selection screen on
 * a press. The form stores only values: they are matched to whole options for display and for the
 * list, and turned back into values when the list reports a change.
 */
import { Fragment } from 'react';
import { View } from 'react-native';
import { Text } from '@/components/kit/text/Text';
import { useNavigation } from '@/navigation/useNavigation';
import { flattenOptions, type ListOptions } from '../listSelect/options';
import { ListSelectScreenRoute } from '../routes';
import { GenericFormControl } from './GenericFormControl';
import { useMobileField, type MobileFieldProps } from './useMobileField';

export type SelectFieldProps = MobileFieldProps<string | string[] | undefined> & {
  options: ListOptions;
  modal?: boolean;
  allowMultiple?: boolean;
};

/** One choice, or a list of them with `allowMultiple`, made on the list-selection screen. */
export function SelectField({ options, modal = false, allowMultiple = false, ...props }: SelectFieldProps) {
  const { push, showModal } = useNavigation();
  const { label, value, formControlProps, inputProps } = useMobileField(props);

  // Brings the three shapes of a value to one list: undefined gives [], "a" gives ["a"], and ["c",
  // "a"] stays as it is.
  const values: unknown[] = [value ?? []].flat();
  // Filtering the options, not the values, gives the options' order. A value that matches no
  // option is not shown.
  const selected = flattenOptions(options).filter((option) => values.includes(option.value));

  const openList = () =>
    (modal ? showModal : push)(ListSelectScreenRoute, {
      title: label ?? undefined,
      options,
      selected,
      allowMultiple,
      allowFooter: allowMultiple,
      // A single select stores the first entry, so an empty list stores undefined; with
      // `allowMultiple` it stores [].
      onChangeSelected: (list) => {
        const chosen = list.map((option) => option.value);
        inputProps.onChange(allowMultiple ? chosen : chosen[0]);
      },
    });

  // Each title except the last carries its own comma: Apple and Corn read "Apple," and "Corn".
  return (
    <GenericFormControl {...formControlProps} rightIcon={modal ? 'chevron-down' : 'chevron-right'} onPress={openList}>
      <View className="flex-row items-center gap-2xs overflow-hidden">
        {selected.map(({ value: key, title, icon, smallIcon = icon }, index) => (
          <Fragment key={key}>
            {typeof smallIcon === 'string' ? <Text>{smallIcon}</Text> : smallIcon}
            <Text lines={1} className="shrink">
              {index < selected.length - 1 ? `${title},` : title}
            </Text>
          </Fragment>
        ))}
      </View>
    </GenericFormControl>
  );
}
