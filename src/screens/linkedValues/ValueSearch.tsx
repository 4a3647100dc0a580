/*
 * A generic search screen: a search field on top, a body that changes with the state of the
 * search, and an optional footer. The typed text is trimmed and debounced, then given to the
 * caller's useResults, whose answer decides between results, loading, error, no match and
 * introduction. The caller also supplies the key and the row for a result, so nothing here depends
 * on what is being searched for.
 */
import { useState, type ComponentProps, type Key, type ReactElement, type ReactNode } from 'react';
import { KeyboardAvoidingView, View } from 'react-native';
import { Empty } from '@/components/kit/feedback/Empty';
import { ErrorScreen } from '@/components/kit/feedback/ErrorScreen';
import { LoadingArea } from '@/components/kit/feedback/LoadingArea';
import { Screen } from '@/components/kit/layout/Screen';
import { ScrollView } from '@/components/kit/layout/ScrollView';
import { SearchHeader } from '@/components/kit/lists/SearchHeader';
import { QelText } from '@/components/qel/QelText';
import { useDebounce } from '@/lib/hooks/useDebounce';
import { isIOS } from '@/platform/device';
import { LIST_COLUMN } from '@/theme/pageColumn';
import { TYPEAHEAD_DEBOUNCE_TIME_MS } from '@common/constants/time';

interface Props<Result> {
  /**
   * A hook, called on each render of ValueSearch. The caller must pass the same function
   * throughout, or React would see a different order of hooks.
   */
  placeholder: string;
  /** Searches for the settled text, the empty one included. */
  useResults: (search: string) => {
    results: readonly Result[];
    isLoading?: boolean;
    screenError?: ComponentProps<typeof ErrorScreen>['screenError'];
  };
  getKey: (result: Result) => Key;
  renderResult: (result: Result) => ReactElement;
  /** While a first search runs. */
  loading?: ReactNode;
  /** Until something is typed. */
  introduction: ReactNode;
  /** Says where the values come from. */
  note: string;
  footer?: ReactNode;
}

/** Looks up something whose value an account is to follow. The results of the last search stay while the next runs. */
export function ValueSearch<Result>({ useResults, ...props }: Props<Result>) {
  const [typed, setTyped] = useState('');
  // Trimming comes before the debounce, so a trailing space doesn't start a new search: "oak " and
  // "oak" settle to the same text. The field itself keeps showing what was typed.
  const search = useDebounce(typed.trim(), TYPEAHEAD_DEBOUNCE_TIME_MS);
  const { results, isLoading, screenError } = useResults(search);

  // The order of the checks matters. Results come first, so neither loading nor an error hides
  // rows that are already there. Loading comes before the error and the empty state, so "No
  // results found" isn't shown while an answer is pending.
  function renderBody() {
    if (results.length > 0) {
      return (
        <ScrollView keyboardShouldPersistTaps="handled" keyboardDismissMode="on-drag">
          <View className="w-full self-center py-xs" style={LIST_COLUMN}>
            {results.map((result) => (
              <View key={props.getKey(result)}>{props.renderResult(result)}</View>
            ))}
            <QelText size="xs" color="secondary" className="px-xl py-default">
              {props.note}
            </QelText>
          </View>
        </ScrollView>
      );
    }
    if (isLoading) return props.loading ?? <LoadingArea />;
    // An error is shown only for a real search text; with an empty field the introduction stays in
    // place.
    if (search && screenError) return <ErrorScreen screenError={screenError} />;
    return (
      <KeyboardAvoidingView behavior={isIOS ? 'padding' : 'height'} className="flex-1">
        {search ? <Empty icon="search" title={`No results found for "${search}"`} /> : props.introduction}
      </KeyboardAvoidingView>
    );
  }

  return (
    <Screen>
      <SearchHeader autoFocus placeholder={props.placeholder} value={typed} onChangeText={setTyped} />
      <View className="flex-1">{renderBody()}</View>
      {props.footer}
    </Screen>
  );
}
