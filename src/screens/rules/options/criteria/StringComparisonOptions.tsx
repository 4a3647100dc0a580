/*
 * Edits a list of text conditions joined by "or", each with an operator and a text. Nothing is
 * kept here: an edit, an addition or a removal builds a new array and hands it to
 * `onChangeCriteria`, and the rows change once the parent passes it back.
 */
import { Fragment } from 'react';
import { View } from 'react-native';
import { CapsHeading } from '@/components/forms/CapsHeading';
import { InputRow } from '@/components/forms/InputRow';
import { RowGroup } from '@/components/forms/RowGroup';
import { DangerButton } from '@/components/kit/buttons/DangerButton';
import { DefaultButton } from '@/components/kit/buttons/DefaultButton';
import type { TextCriterion } from '@common/lib/rules/formValues';
import { EMPTY_TEXT_CRITERION, STRING_OPERATOR_OPTIONS } from '@common/lib/rules/options';

type Props = { criteria: TextCriterion[]; onChangeCriteria: (criteria: TextCriterion[]) => void };

/** Conditions on a text, of which a transaction has to meet one. */
export function StringComparisonOptions({ criteria, onChangeCriteria }: Props) {
  // Replaces one criterion by a merged copy and leaves the others as the same objects. Copying
  // matters because added rows all start from the shared `EMPTY_TEXT_CRITERION`, which an edit in
  // place would change for every later row.
  const change = (index: number, changes: Partial<TextCriterion>) =>
    onChangeCriteria(criteria.map((criterion, at) => (at === index ? { ...criterion, ...changes } : criterion)));

  // Criteria have no id, so the index is the key. That works because rows are added and removed at
  // the end only, and the ones before keep their index. "Remove" drops the last criterion and is
  // shown from two upwards: three become two, two become one, and then the button is gone, so it
  // can't empty the list.
  return (
    <RowGroup>
      {criteria.map(({ operator, value }, index) => (
        <Fragment key={index}>
          {index > 0 && (
            <View className="border-b border-divider-primary bg-background-secondary px-xl py-xs">
              <CapsHeading>or</CapsHeading>
            </View>
          )}
          <InputRow.Picker
            title="If"
            options={STRING_OPERATOR_OPTIONS}
            value={operator}
            showDivider
            onChange={(newOperator: string) => change(index, { operator: newOperator })}
          />
          <InputRow.Text
            title="Name"
            placeholder="Name"
            value={value}
            autoFocus={!value}
            autoCorrect={false}
            autoComplete="off"
            showDivider
            onChange={(text) => change(index, { value: text })}
          />
        </Fragment>
      ))}
      <View className="flex-row gap-xs border-b border-divider-primary p-default">
        <DefaultButton leftIcon="plus" onPress={() => onChangeCriteria([...criteria, EMPTY_TEXT_CRITERION])}>
          Add another
        </DefaultButton>
        {criteria.length > 1 && (
          <DangerButton onPress={() => onChangeCriteria(criteria.slice(0, -1))}>Remove</DangerButton>
        )}
      </View>
    </RowGroup>
  );
}
