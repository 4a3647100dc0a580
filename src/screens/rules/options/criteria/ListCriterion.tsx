/*
 * Shows a condition made of a list of chosen values, and opens a screen for changing the choice.
 * The values are resolved to options for the summary and for the screen's initial selection, and
 * what the screen reports is turned back into values for `onChange`. Both directions pass through
 * the same ordering step, so the summary and the stored values follow one order.
 */
import { View } from 'react-native';
import { flattenOptions, type ListOption, type ListOptions } from '@/components/forms/listSelect/options';
import { RowGroup } from '@/components/forms/RowGroup';
import { ListSelectScreenRoute } from '@/components/forms/routes';
import { SegwayLink } from '@/components/kit/lists/SegwayLink';
import { QelSpinner } from '@/components/qel/QelSpinner';
import { QelText } from '@/components/qel/QelText';
import { useNavigation } from '@/navigation/useNavigation';
import { isNotNil } from '@common/lib/guards';
import { pluralize } from '@common/lib/pluralize';

type Props = {
  /** What is chosen, such as "category". */
  subject: string;
  /**
   * Passed to the select screen as they are; lookups here use the flattened list.
   */
  options: ListOptions;
  /**
   * While true, a spinner replaces the summary and the row can't be pressed, so nobody chooses
   * from an incomplete list.
   */
  isLoading: boolean;
  values: readonly string[];
  onChange: (values: string[]) => void;
  /** Otherwise the choices stay in the order in which they were made. */
  isInOrderOfOptions?: boolean;
  /**
   * Text for the summary, for when the option's title alone won't do.
   */
  getText?: (option: ListOption) => string;
};

/** A condition that any number of the household's records can meet. */
export function ListCriterion({ subject, options, isLoading, values, onChange, ...props }: Props) {
  const { push } = useNavigation();
  const listed = flattenOptions(options);
  // With options a, b, c and a choice of [c, a], this gives [a, c] when the order of the options
  // applies and a copy of [c, a] otherwise. The first case also drops values that no option has.
  const inOrder = (chosen: readonly string[]) =>
    props.isInOrderOfOptions ? listed.map(({ value }) => value).filter((value) => chosen.includes(value)) : [...chosen];
  // Values without an option are skipped, as they have no title to show.
  const selected = inOrder(values)
    .map((value) => listed.find((option) => option.value === value))
    .filter(isNotNil);
  const listTitle = `Select ${pluralize(subject, 2)}`;

  function renderSubtitle() {
    if (isLoading) return <QelSpinner size="sm" className="mt-2xs self-start" />;
    if (selected.length === 0) return listTitle;
    const texts = selected.map((option) => props.getText?.(option) ?? option.title);
    // A single small icon is enough to switch from plain joined text to the wrapping layout, where
    // icon and text stay together. Commas are then added per item, except after the last.
    if (!selected.some(({ smallIcon }) => !!smallIcon)) return texts.join(', ');
    return (
      <View className="mt-xs flex-row flex-wrap gap-2xs">
        {selected.map(({ value, smallIcon }, index) => (
          <View key={value} className="flex-row items-center gap-2xs">
            {smallIcon}
            <QelText size="sm" color="secondary">
              {index < selected.length - 1 ? `${texts[index]},` : texts[index]}
            </QelText>
          </View>
        ))}
      </View>
    );
  }

  return (
    <RowGroup>
      <SegwayLink
        title={values.length === 1 ? `If ${subject} is` : `If ${pluralize(subject, 2)} are`}
        subtitle={renderSubtitle()}
        color="content.primary"
        showRightIcon={!isLoading}
        disabled={isLoading}
        showDivider={false}
        onPress={() =>
          push(ListSelectScreenRoute, {
            title: listTitle,
            options,
            selected,
            // Ordered before it is stored, so the rule's own list doesn't depend on the order of
            // presses where `isInOrderOfOptions` is set.
            onChangeSelected: (chosen) => onChange(inOrder(chosen.map(({ value }) => value))),
          })
        }
      />
    </RowGroup>
  );
}
