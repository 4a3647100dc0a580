/*
 * Presents the goals as a radio group and explains that the whole balance, with its later changes,
 * will count toward the chosen one. It loads and writes nothing itself: account, options and
 * selection come in as props, and the choice goes out through the callback.
 */
import { View } from 'react-native';
import type { ListOption, SelectedOption } from '@/components/forms/listSelect/options';
import { Empty } from '@/components/kit/feedback/Empty';
import { Screen } from '@/components/kit/layout/Screen';
import { SelectableListItem } from '@/components/kit/lists/SelectableListItem';
import { PageBody } from '@/components/pages/PageBody';
import { QelText } from '@/components/qel/QelText';
import { formatCurrency } from '@/lib/privacy/formatCurrency';
import { useNavigation } from '@/navigation/useNavigation';

type Props = {
  /**
   * Only the name and balance are needed, both for the explanation at the top.
   */
  account: { displayName: string; displayBalance: number };
  options: readonly ListOption[];
  selected: readonly SelectedOption[];
  /**
   * Receives a list, though a choice here always holds exactly one option.
   */
  onChangeSelected: (options: ListOption[]) => void;
};

/** Chooses the one goal that a whole account is for. */
export function LinkedGoalSelectScreen({ account, options, selected, onChangeSelected }: Props) {
  const { goBack } = useNavigation();
  // One disabled option is enough to add the explanation. Of three goals where one already has
  // money in the account, the other two are disabled and the sentence appears; if that goal is the
  // only one, nothing is disabled and it does not.
  const isNarrowed = options.some(({ disabled }) => disabled);

  function choose(option: ListOption) {
    // The choice is reported before leaving, and its outcome is not awaited. A failure is
    // therefore dealt with by whoever passed the callback, after this screen has closed.
    onChangeSelected([option]);
    goBack();
  }

  return (
    <Screen backgroundColor="background.page">
      <PageBody>
        <QelText size="sm" color="secondary" className="px-default">
          {`All of ${account.displayName} (${formatCurrency(account.displayBalance)}) will count toward the goal that you choose, and so will every change of its balance.`}
          {isNarrowed && ' Only the goal that already has money in this account can be chosen.'}
        </QelText>
        {options.length === 0 && (
          <Empty icon="target" title="No goals yet" subtitle="Add a goal first, then link this account to it." />
        )}
        <View role="radiogroup">
          {options.map((option, index) => (
            <SelectableListItem
              key={option.value}
              title={option.title}
              icon={option.icon}
              disabled={option.disabled}
              isSelected={selected.some(({ value }) => value === option.value)}
              isFirst={index === 0}
              isLast={index === options.length - 1}
              onPress={() => choose(option)}
            />
          ))}
        </View>
      </PageBody>
    </Screen>
  );
}
