/** A link or picture with its address. Its words stay. */
const WITH_ADDRESS = /!?\[([^[\]]*)\]\([^()]*(?:\([^()]*\)[^()]*)*\)/g;
/** Where any other link, picture, address or tag would begin. Line breaks in a table are tags as well, and may stay. */
const OPENINGS = /(?<=\])[(:[]|<(?=[a-z/!?])(?!br\s*\/?>)|:(?=\/\/)|(?<=\bwww)\.|@/gi;
/** Its own escapes would undo ours. */
const ESCAPES = /\\+(?=[(:[<.@])/g;
/** A block of the app: three backticks anywhere, or its key as the first word of all. */
const FENCE = /`{3,}|~{3,}/g;
const LEADING_KEY = /^(\s*[^\s:]+):(?=\S)/;

/**
 * Leaves of a language model's Markdown what only shapes words: it could have read names that tell it what to write. It
 * opens no block, loads no picture and leads nowhere.
 */
export const tameMarkdown = (text: string) =>
  text
    .replace(ESCAPES, '')
    .replace(FENCE, '')
    .replace(WITH_ADDRESS, '$1')
    .replace(OPENINGS, '\\$&')
    .replace(LEADING_KEY, '$1\\:');
