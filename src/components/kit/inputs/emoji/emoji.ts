export type Emoji = {
  /** Hexadecimal code points, joined by hyphens. */
  unified: string;
  short_names: string[];
  category: string;
  sort_order: number;
};

export const Categories = {
  all: { symbol: null, name: 'All' },
  history: { symbol: '🕘', name: 'Recently used' },
  smileys: { symbol: '😊', name: 'Smileys & Emotion' },
  people: { symbol: '👋', name: 'People & Body' },
  nature: { symbol: '🦄', name: 'Animals & Nature' },
  food: { symbol: '🍔', name: 'Food & Drink' },
  activities: { symbol: '\u26be\ufe0f', name: 'Activities' },
  places: { symbol: '\u2708\ufe0f', name: 'Travel & Places' },
  objects: { symbol: '💡', name: 'Objects' },
  symbols: { symbol: '🔣', name: 'Symbols' },
  flags: { symbol: '\u{1f3f3}\ufe0f\u200d\u{1f308}', name: 'Flags' },
} as const;

export const charFromEmojiObject = ({ unified }: Pick<Emoji, 'unified'>) =>
  String.fromCodePoint(...unified.split('-').map((codePoint) => parseInt(codePoint, 16)));

/** The whole set in its display order. It is large, so it stays out of the first bundle. */
export const loadEmoji = async (): Promise<Emoji[]> => (await import('@/generated/emoji.json')).default;

const WORD_SEPARATORS = /[\s_-]+/g;
const normalize = (text: string) => text.trim().toLowerCase().replace(WORD_SEPARATORS, ' ');

/** Short names join their words with "_" or "-"; people type "credit card". */
export function searchEmoji(emoji: readonly Emoji[], query: string) {
  const wanted = normalize(query);
  return emoji.filter(({ short_names }) => short_names.some((name) => normalize(name).includes(wanted)));
}

export const getEmojiName = ({ short_names: [name = ''] }: Emoji) => name.replaceAll('_', ' ');
