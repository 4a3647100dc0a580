/*
 * Turns a list of items into pressable chips, either in a strip that scrolls sideways or wrapped
 * under a field. A press hands the item to the caller and closes the keyboard. Items of any type
 * will do, as long as `keyExtractor` gives each its own string.
 */
import { useEffect, useRef, type ComponentRef, type ReactNode } from 'react';
import { Keyboard, ScrollView, View } from 'react-native';
import { Touchable } from '@/components/kit/buttons/Touchable';
import { Text } from '@/components/kit/text/Text';

type Props<Item> = {
  suggestions: readonly Item[];
  onPressSuggestion: (item: Item) => void;
  /** Needed for items that aren't texts. */
  keyExtractor?: (item: Item) => string;
  /**
   * Where this returns null or undefined, the default chip is drawn.
   */
  renderItem?: (item: Item) => ReactNode;
  /** For a place under the field instead of the keyboard's bar: the chips wrap, from the right. */
  isInline?: boolean;
};

/**
 * The default key of a text is the text itself. Any other item throws during rendering, so a
 * forgotten `keyExtractor` shows at once.
 */
function textAsKey(item: unknown) {
  if (typeof item !== 'string') throw new Error('keyExtractor does not return a string');
  return item;
}

/** A strip of chips above the keyboard. */
export function SuggestionsInputAccessoryView<Item>({
  suggestions,
  onPressSuggestion,
  keyExtractor = textAsKey,
  renderItem,
  isInline,
}: Props<Item>) {
  const strip = useRef<ComponentRef<typeof ScrollView>>(null);
  // A new list starts at its left end again. Lists are compared by identity, so an equal but newly
  // built array scrolls back too. Inline there is no scroll view, and the ref stays null.
  useEffect(() => {
    strip.current?.scrollTo({ x: 0, animated: false });
  }, [suggestions]);

  const chips = suggestions.map((item) => (
    <Touchable
      key={keyExtractor(item)}
      className={isInline ? 'max-w-full rounded-md' : 'px-2xs py-default'}
      onPress={() => {
        // The item is handed over before the keyboard closes, because the field's loss of focus
        // may unmount these chips.
        onPressSuggestion(item);
        Keyboard.dismiss();
      }}
    >
      {renderItem?.(item) ?? (
        <View className="rounded-md bg-background-tertiary px-xs py-2xs">
          <Text size="small" lines={1} style={{ maxWidth: 200 }}>
            {typeof item === 'string' ? item : keyExtractor(item)}
          </Text>
        </View>
      )}
    </Touchable>
  ));

  if (isInline) return <View className="mt-sm flex-row flex-wrap justify-end gap-xs">{chips}</View>;
  // Without `keyboardShouldPersistTaps`, the first tap on a chip would only close the keyboard.
  return (
    <ScrollView
      ref={strip}
      horizontal
      showsHorizontalScrollIndicator={false}
      keyboardShouldPersistTaps="always"
      contentContainerClassName="px-lg"
    >
      {chips}
    </ScrollView>
  );
}
