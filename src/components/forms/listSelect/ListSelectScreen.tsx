/*
 * Lets the user choose one or several options from a searchable list, and hands the result back
 * before leaving the screen. The options come from the caller or from fetchOptions; listed is what
 * the search leaves of them, and OptionList draws it. Presses change chosen, which starts from the
 * completed selected prop. With several choices confirm runs from the Done button, with a single
 * one directly from the press. isClosing keeps confirm from running twice, and is released only
 * when it fails.
 */
import { differenceBy, keyBy, xorBy } from 'es-toolkit';
import { useMemo, useRef, useState, type ReactNode } from 'react';
import { View } from 'react-native';
import { SafeAreaView } from 'react-native-safe-area-context';
import { Empty } from '@/components/kit/feedback/Empty';
import { ScreenFooter } from '@/components/kit/layout/ScreenFooter';
import { ChooserPage } from '@/components/pages/ChooserPage';
import { alertFailedWrite } from '@/lib/errors/alerts';
import { logAPIError } from '@/lib/errors/reporting';
import { useNavigation } from '@/navigation/useNavigation';
import { useUnsavedChanges } from '@/navigation/useUnsavedChanges';
import { QelButton } from '../../qel/QelButton';
import { QelSpinner } from '../../qel/QelSpinner';
import { QelText } from '../../qel/QelText';
import { ClearButton } from '../filters/ClearButton';
import { OptionList } from './OptionList';
import {
  filterOptionsOrSections,
  flattenOptions,
  isOptionSections,
  type ListOption,
  type ListOptions,
  type SelectedOption,
} from './options';
import { useFetchedOptions, type FetchOptions } from './useFetchedOptions';

type EmptySearch = {
  searchValue: string;
  resetSearch: () => void;
  /** Lists these options in place of the screen's own, and ends the search. */
  updateFilteredOptions: (options: ListOptions) => void;
};

// The callbacks are methods, so that callers may name the type of their own `fields`.
export type ListSelectScreenProps = {
  title?: string;
  options?: ListOptions;
  /** For lists too long to hold: asks for the options that match a search. */
  fetchOptions?: FetchOptions;
  selected?: readonly SelectedOption[] | null;
  onChangeSelected?(options: ListOption[]): void;
  /** Awaited before the screen closes. If it fails, the screen stays and says so. */
  onPressDone?(options: ListOption[]): unknown;
  allowMultiple?: boolean;
  /** Without the footer, several choices are confirmed in the top bar. */
  allowFooter?: boolean;
  alwaysShowFooter?: boolean;
  showSearchBar?: boolean;
  searchPlaceholder?: string;
  togglePosition?: 'left' | 'right';
  ListFooterComponent?(options: readonly ListOption[]): ReactNode;
  /** What a search that finds nothing shows, such as an offer to create it. */
  renderEmptySearch?: (search: EmptySearch) => ReactNode;
};

/**
 * One shared array, so that a screen without options doesn't recompute listed on each render, as a
 * new [] would make it do.
 */
const NO_OPTIONS: ListOptions = [];

/** The full record of each remembered choice. One that isn't on offer is kept as it is. */
function completeSelection(selected: readonly SelectedOption[], options: ListOptions): ListOption[] {
  // With Rent on offer, { value: 'rent' } becomes the full Rent record, while an unknown { value:
  // 'x' } becomes { value: 'x', title: '' }.
  const byValue = keyBy(flattenOptions(options), ({ value }) => value);
  return selected.map((entry) => byValue[entry.value] ?? { ...entry, title: entry.title ?? '' });
}

export function ListSelectScreen({
  title,
  options: givenOptions = NO_OPTIONS,
  fetchOptions,
  allowMultiple = true,
  allowFooter = true,
  showSearchBar = true,
  ...props
}: ListSelectScreenProps) {
  const { goBack } = useNavigation();
  const [search, setSearch] = useState('');
  const [replacedOptions, setReplacedOptions] = useState<ListOptions>();
  // Worked out once, on the first render. Later changes of selected or options don't reach it, so
  // it stays the baseline for unsaved changes.
  const [initial] = useState(() => completeSelection(props.selected ?? [], givenOptions));
  const [chosen, setChosen] = useState(initial);
  const [isSaving, setIsSaving] = useState(false);
  // A ref, because it changes at once. With a state, a second press before the next render would
  // still see the old value.
  const isClosing = useRef(false);

  const term = search.trim();
  const fetched = useFetchedOptions(fetchOptions, term);
  const listed = useMemo(() => {
    // Local filtering is for the caller's options only. Fetched ones were already asked for by the
    // term and are shown as they come.
    if (!fetched.options) return filterOptionsOrSections(term)(replacedOptions ?? givenOptions);
    if (term || isOptionSections(fetched.options)) return fetched.options;
    // Earlier choices that the first page lacks are listed too, or they could not be taken back.
    const unlisted = differenceBy(initial, fetched.options, ({ value }) => value).filter((option) => option.title);
    // With Gone remembered and Rent fetched, this lists Gone, then Rent. Choices without a title
    // are left out, as their rows would be blank.
    return [...unlisted, ...fetched.options];
  }, [fetched.options, term, replacedOptions, givenOptions, initial]);
  // Made anew only when chosen changes, as OptionList relies on a new set to redraw its rows.
  const chosenValues = useMemo(() => new Set(chosen.map(({ value }) => value)), [chosen]);
  // Compares by value and ignores order: starting from Rent, adding Fuel leaves a difference of 1,
  // and taking it back leaves 0. A single choice is confirmed at once and never counts.
  useUnsavedChanges(allowMultiple && xorBy(chosen, initial, ({ value }) => value).length > 0);

  async function confirm(choice: ListOption[]) {
    if (isClosing.current) return;
    isClosing.current = true;
    try {
      // Runs before the save, so after a failure and a new try the caller hears of the choice
      // again.
      props.onChangeSelected?.(choice);
      if (props.onPressDone) {
        setIsSaving(true);
        await props.onPressDone(choice);
      }
      goBack();
    } catch (error) {
      isClosing.current = false;
      logAPIError(error);
      alertFailedWrite(error);
    } finally {
      setIsSaving(false);
    }
  }

  function handlePressOption(option: ListOption) {
    if (isClosing.current) return;
    if (!allowMultiple) {
      setChosen([option]);
      // The option is passed along, since chosen still has its old value in this render.
      void confirm([option]);
    } else if (chosenValues.has(option.value)) {
      setChosen(chosen.filter(({ value }) => value !== option.value));
    } else {
      setChosen([...chosen, option]);
    }
  }

  // Loading and failure are checked before the term, so a search still under way isn't reported as
  // having no results.
  function renderEmpty() {
    if (fetched.isLoading) return <QelSpinner className="self-center" />;
    if (fetched.hasFailed) {
      return (
        <Empty
          icon="alert-triangle"
          title="Couldn't load the list"
          buttonTitle="Try again"
          onPressButton={fetched.retry}
        />
      );
    }
    if (!term) return <Empty icon="list" title="Nothing to choose from" />;
    return (
      props.renderEmptySearch?.({
        searchValue: term,
        resetSearch: () => setSearch(''),
        updateFilteredOptions(options) {
          setReplacedOptions(options);
          setSearch('');
        },
      }) ?? <Empty icon="search" title="No results" subtitle={`Nothing matches “${term}”.`} />
    );
  }

  // A remembered choice keeps the footer in place, so that clearing all of them can still be
  // confirmed with Done.
  const isFooterNeeded = props.alwaysShowFooter || chosen.length > 0 || initial.length > 0;
  const footer = allowMultiple && allowFooter && isFooterNeeded && (
    <ScreenFooter innerClassName="gap-sm p-default">
      <View className="flex-row items-center justify-between">
        <QelText weight="medium" aria-live="polite">
          {chosen.length} selected
        </QelText>
        {chosen.length > 0 && !isSaving && <ClearButton onPress={() => setChosen([])} />}
      </View>
      <QelButton variant="primary" size="lg" isLoading={isSaving} disabled={isSaving} onPress={() => confirm(chosen)}>
        Done
      </QelButton>
    </ScreenFooter>
  );

  return (
    <ChooserPage
      title={title}
      search={search}
      onChangeSearch={showSearchBar ? setSearch : undefined}
      searchPlaceholder={props.searchPlaceholder}
      isSaving={isSaving && !footer}
      action={
        allowMultiple &&
        !allowFooter && {
          text: 'Done',
          color: 'content.link',
          fontWeight: 'medium',
          enabled: !isSaving,
          onPress: () => confirm(chosen),
        }
      }
      footer={footer}
    >
      <OptionList
        options={listed}
        chosenValues={chosenValues}
        toggleComponent={allowMultiple ? 'checkbox' : 'radio'}
        togglePosition={props.togglePosition}
        onPressOption={handlePressOption}
        empty={<View className="m-2xl">{renderEmpty()}</View>}
        footer={
          <SafeAreaView edges={footer ? [] : ['bottom']}>
            {props.ListFooterComponent?.(flattenOptions(listed))}
          </SafeAreaView>
        }
      />
    </ChooserPage>
  );
}
