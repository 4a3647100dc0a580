/*
 * Parses Markdown with the `marked` lexer and reduces its tokens to a small tree of nodes.
 * `parseMarkdown` starts at the block level; `toNodes` and `toNode` then call each other down the
 * tree, passing on whether the children are inline. That flag matters only for HTML, which needs a
 * paragraph of its own between blocks. Text ends up in the `content` of leaves, and containers
 * have only children.
 */
import { Lexer, type MarkedToken, type Token, type Tokens } from 'marked';

export type MarkdownNodeType =
  | 'text'
  | 'paragraph'
  | 'textGroup'
  | 'heading'
  | 'strong'
  | 'em'
  | 'strikethrough'
  | 'link'
  | 'codeInline'
  | 'codeBlock'
  | 'blockquote'
  | 'list'
  | 'listItem'
  | 'hr'
  | 'table'
  | 'tableRow'
  | 'tableCell';

/**
 * `key` is unique among siblings only. It comes from the position of the token, so it may skip
 * numbers where a token gave no node.
 */
export type MarkdownNode = {
  key: string;
  type: MarkdownNodeType;
  /** The characters of a text or code node. */
  content?: string;
  /**
   * `href` is set on links, `level` on headings, and `ordinal` on the items of ordered lists.
   */
  attributes: { href?: string; level?: number; ordinal?: number };
  children: MarkdownNode[];
};

/**
 * The limits on digits keep the number within Unicode: at most 999999 in decimal or fffff in hex,
 * both below 10ffff, above which `String.fromCodePoint` throws.
 */
const ENTITY = /&(?:#(\d{1,6})|#x([\da-f]{1,5})|([a-z]+));/gi;
const NAMED_ENTITIES = new Map(
  Object.entries({
    amp: '&',
    lt: '<',
    gt: '>',
    quot: '"',
    apos: "'",
    nbsp: '\u00a0',
    ndash: '–',
    mdash: '—',
    hellip: '…',
  }),
);
/**
 * Matches a tag that is the whole token, such as `<br>`, `<br/>` or `<BR />`.
 */
const LINE_BREAK_TAG = /^<br\s*\/?>$/i;

// The lexer leaves entities for a browser to decode.
const decodeEntities = (text: string) =>
  text.replace(ENTITY, (entity, decimal?: string, hex?: string, name?: string) => {
    // A name that isn't in the map stays as it was written, ampersand and semicolon included.
    if (name) return NAMED_ENTITIES.get(name) ?? entity;
    // Both `&#8364;` and `&#x20ac;` give "€".
    return String.fromCodePoint(hex ? parseInt(hex, 16) : Number(decimal));
  });

function toNode(token: MarkedToken, key: string, isInline: boolean): MarkdownNode | null {
  const node = (type: MarkdownNodeType, children: MarkdownNode[], attributes = {}): MarkdownNode => ({
    key,
    type,
    attributes,
    children,
  });
  const leaf = (type: MarkdownNodeType, content: string) => ({ ...node(type, []), content });
  // `node` gives out the key of the table's own token, which all rows and cells would then share.
  // So each is overwritten with its index: the header is row 0, and the body starts at 1.
  const row = (cells: Tokens.TableCell[], index: number) => ({
    ...node(
      'tableRow',
      cells.map((cell, column) => ({ ...node('tableCell', toNodes(cell.tokens, true)), key: String(column) })),
    ),
    key: String(index),
  });

  switch (token.type) {
    case 'paragraph':
    case 'strong':
    case 'em':
      return node(token.type, toNodes(token.tokens, true));
    case 'del':
      return node('strikethrough', toNodes(token.tokens, true));
    case 'heading':
      return node('heading', toNodes(token.tokens, true), { level: token.depth });
    case 'link':
      return node('link', toNodes(token.tokens, true), { href: token.href });
    case 'text':
      // Text directly in a block, as in a tight list item, has inline tokens of its own and
      // becomes a group. A plain run has none and becomes a leaf.
      return token.tokens ? node('textGroup', toNodes(token.tokens, true)) : leaf('text', decodeEntities(token.text));
    // Pictures are never fetched: their addresses come from outside. Their description stands in.
    case 'image':
    case 'escape':
      return leaf('text', token.text);
    case 'br':
      return leaf('text', '\n');
    case 'html': {
      // Any tag but a line break is shown as its own source, trimmed of the whitespace around it.
      const text = leaf('text', LINE_BREAK_TAG.test(token.text) ? '\n' : token.text.trim());
      return isInline ? text : node('paragraph', [text]);
    }
    // Code is not run through `decodeEntities`, since Markdown takes entities in code literally.
    case 'codespan':
      return leaf('codeInline', token.text);
    case 'code':
      return leaf('codeBlock', token.text);
    case 'blockquote':
      return node('blockquote', toNodes(token.tokens, false));
    case 'hr':
      return node('hr', []);
    case 'list':
      // Items count up from the start of the list: one that starts at 3 gives 3, 4 and 5.
      // Unordered items have no ordinal. The index replaces the shared key here too.
      return node(
        'list',
        token.items.map((item, index) => ({
          ...node('listItem', toNodes(item.tokens, false), {
            ordinal: token.ordered ? Number(token.start) + index : undefined,
          }),
          key: String(index),
        })),
      );
    case 'table':
      return node('table', [token.header, ...token.rows].map(row));
    default:
      // Tokens without a counterpart, such as the blank space between blocks, are dropped by the
      // `?? []` in `toNodes`.
      return null;
  }
}

// `Token` also covers the tokens of extensions, of which we have none.
const toNodes = (tokens: Token[], isInline: boolean) =>
  (tokens as MarkedToken[]).flatMap((token, index) => toNode(token, String(index), isInline) ?? []);

/** Parses Markdown into the nodes that the render rules know. HTML stays plain text. */
export const parseMarkdown = (text: string) => toNodes(Lexer.lex(text), false);
