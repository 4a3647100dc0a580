/**
 * Signs that would begin an emphasis, a link, a quote, a heading or a list. An ampersand does so only in an
 * entity, a dot and a colon in an address or a key, and a number where the text begins with it.
 */
const MARKS = /[\\`*_[\]<>#~|@]|&(?=#?\w+;)|^[-+=]|(?<=^\d+)[.)]|(?<=\bwww)\.|:(?=[a-z/])/gi;

/** Markdown that shows a text as it is. */
export const toMarkdown = (text: string) => text.replace(/\s+/g, ' ').trim().replace(MARKS, '\\$&');
