import { parseMarkdown, type MarkdownNode, type MarkdownNodeType } from './markdownTree';

/** What stands between the children of a node that holds more than one line. */
const SEPARATORS: Partial<Record<MarkdownNodeType, string>> = {
  blockquote: '\n\n',
  list: '\n',
  listItem: '\n',
  table: '\n',
  tableRow: '\t',
};

function toText({ type, content, attributes: { ordinal }, children }: MarkdownNode): string {
  const text = content ?? children.map(toText).join(SEPARATORS[type] ?? '');
  if (type !== 'listItem') return text;
  return `${ordinal === undefined ? '•' : `${ordinal}.`} ${text}`;
}

/** The text as it reads once drawn, for the clipboard: "**Rent** is [due](/bills)" gives "Rent is due". */
export const getPlainTextFromMarkdown = (markdown: string) =>
  parseMarkdown(markdown).map(toText).filter(Boolean).join('\n\n');
