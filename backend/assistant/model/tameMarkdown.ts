/** A link or picture with its address. Its words stay. */
const WITH_ADDRESS = /!?\[([^[\]]*)\]\([^()]*(?:\([^()]*\)[^()]*)*\)/g;
/**
 * A sign that has its backslash already, or one with which a block of the app, a link, a picture, an address or a tag
 * could begin. Line breaks in a table are tags as well, and may stay.
 */
const OPENINGS = /\\([!-/:-@[-`{-~])|([`~[\]@]|<(?!br\s*\/?>)|:(?=[a-z/])|(?<=\bwww)\.)/gi;

/**
 * Leaves of a language model's Markdown what only shapes words: it could have read names that tell it what to write.
 * Each backtick has a backslash before it, so no three stand together, and nothing in the text can open a block.
 */
export const tameMarkdown = (text: string) => text.replace(WITH_ADDRESS, '$1').replace(OPENINGS, '\\$1$2');
