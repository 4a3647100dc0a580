/*
 * Draws an emoji picker with tabs, a search field and a grid over one emoji set that is loaded on
 * demand. The query and the category are the only state here, and the list for the grid is derived
 * from them, with a search taking precedence over the category. A press in the grid goes through
 * `select`, which turns the emoji object into its character for the caller and may record it in
 * the history. Until the set has loaded, a spinner or an error with a retry stands in for the
 * grid.
 */
import { useMemo, useState } from 'react';
import { Text as GlyphText, View } from 'react-native';
import { QelButton } from '@/components/qel/QelButton';
import { QelSpinner } from '@/components/qel/QelSpinner';
import { createLoader, useLoader } from '@/lib/loader';
import { useTheme } from '@/theme/useTheme';
import { Touchable } from '../buttons/Touchable';
import { InlineError } from '../feedback/InlineError';
import { Text } from '../text/Text';
import { Categories, charFromEmojiObject, loadEmoji, searchEmoji, type Emoji } from './emoji/emoji';
import { EmojiGrid } from './emoji/EmojiGrid';
import { addToEmojiHistory } from './emoji/emojiHistory';
import { SearchBar } from './SearchBar';

type Props = {
  /** Receives the emoji, or the empty text for "Remove". */
  onEmojiSelected: (emoji: string) => void;
  onCancel?: () => void;
  allowClear?: boolean;
  /**
   * Left out, it reaches `SearchBar` as undefined, which then uses its own "Search...".
   */
  placeholder?: string;
  showTabs?: boolean;
  showSearchBar?: boolean;
  showSectionTitles?: boolean;
  /** Records each choice in the device's storage. */
  showHistory?: boolean;
  /**
   * Colours the line under the active tab; without it the theme's `iosDefaultBlue` is used.
   */
  themeColor?: string;
  columns?: number;
};

/**
 * Neither of these two gets a tab, so the recorded history can't be reached from this bar.
 */
const TABS = Object.values(Categories).filter(
  (category) => category !== Categories.all && category !== Categories.history,
);

/**
 * Made once for the module, not in the component, so that every picker reads the same loader and a
 * new render doesn't make another.
 */
const emojiSet = createLoader(loadEmoji);

/**
 * `activeName` is undefined during a search, which leaves all tabs unmarked.
 */
type TabBarProps = { activeName?: string; activeColor: string; onSelect: (name: string) => void };

function CategoryTabBar({ activeName, activeColor, onSelect }: TabBarProps) {
  return (
    <View role="tablist" className="flex-row border-b border-divider-primary px-xs">
      {TABS.map(({ name, symbol }) => (
        <Touchable
          key={name}
          role="tab"
          aria-label={name}
          aria-selected={name === activeName}
          onPress={() => onSelect(name)}
          className="-mb-px h-11 flex-1 items-center justify-center border-b-2"
          style={{ borderBottomColor: name === activeName ? activeColor : 'transparent' }}
        >
          <GlyphText allowFontScaling={false} className="text-20 text-content-primary web:font-primary-book">
            {symbol}
          </GlyphText>
        </Touchable>
      ))}
    </View>
  );
}

/** The emoji picker; it fills its parent. */
export function EmojiSelector({
  onEmojiSelected,
  onCancel,
  allowClear,
  placeholder,
  showTabs = true,
  showSearchBar = true,
  showSectionTitles = true,
  showHistory,
  themeColor,
  columns = 6,
}: Props) {
  const { color } = useTheme();
  const { value: emoji, hasFailed, retry } = useLoader(emojiSet);
  const [query, setQuery] = useState('');
  const [categoryName, setCategoryName] = useState<string>(Categories.smileys.name);
  // A query of spaces alone counts as no search, so the chosen category stays on show.
  const isSearching = query.trim() !== '';

  // Stays undefined until the set is there, which is what brings up the spinner or the error. A
  // search without matches gives an empty array, which is truthy, so it shows an empty grid
  // instead.
  const shown = useMemo(
    () =>
      emoji && (isSearching ? searchEmoji(emoji, query) : emoji.filter(({ category }) => category === categoryName)),
    [emoji, isSearching, query, categoryName],
  );

  const selectCategory = (name: string) => {
    // The search outranks the category, so with the query left in place a press on a tab would
    // change nothing in the grid.
    setQuery('');
    setCategoryName(name);
  };

  const select = (choice: Emoji) => {
    // Not waited for, so slow storage can't hold up the choice.
    if (showHistory) void addToEmojiHistory(choice);
    onEmojiSelected(charFromEmojiObject(choice));
  };

  return (
    <View className="w-full flex-1">
      <View className="min-h-12 flex-row-reverse items-center justify-between border-b border-divider-primary px-2xs">
        <QelButton variant="text" onPress={onCancel}>
          Close
        </QelButton>
        {allowClear && (
          <QelButton variant="text" colorScheme="secondary" onPress={() => onEmojiSelected('')}>
            Remove
          </QelButton>
        )}
      </View>
      {showTabs && (
        <CategoryTabBar
          activeName={isSearching ? undefined : categoryName}
          activeColor={themeColor ?? color.iosDefaultBlue}
          onSelect={selectCategory}
        />
      )}
      {showSearchBar && (
        <View className="px-default pt-sm">
          <SearchBar theme="light" placeholder={placeholder} value={query} onChangeText={setQuery} />
        </View>
      )}
      {shown ? (
        <>
          {showSectionTitles && (
            <Text
              size="xxsmall"
              fontStyle="bold"
              color="content.secondary"
              className="px-default pt-default pb-xs uppercase"
            >
              {isSearching ? 'Search Results' : categoryName}
            </Text>
          )}
          {/* A new key starts the grid from its top. */}
          <EmojiGrid key={isSearching ? 'search' : categoryName} emoji={shown} columns={columns} onSelect={select} />
        </>
      ) : (
        <View className="flex-1 items-center justify-center">
          {hasFailed ? <InlineError onRetry={retry} /> : <QelSpinner />}
        </View>
      )}
    </View>
  );
}
