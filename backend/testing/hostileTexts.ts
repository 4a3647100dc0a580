import { RegExpParser, type AST } from '@eslint-community/regexpp';

/** Signs that expressions often look for, to find one that a class of characters holds. */
const SIGNS = [...' a0\n\tA\\`*_#[](){}<>-+.,:;=&%$@!?|~/\'"^é’'];
/** What no expression looks for, so that it has to try all it can. */
const STRANGE = '\0';
const MAX_REPEATED = 40;
const MAX_HEADS = 8;

const plain = (flags: string) => flags.replace(/[gy]/g, '');

/** Those of `SIGNS` that one character of the expression stands for. */
const findSigns = (node: AST.Node, flags: string) =>
  SIGNS.filter((sign) => new RegExp(`^(?:${node.raw})$`, plain(flags)).test(sign));

/** A short text that a part of an expression would accept, as far as that part alone tells. */
function sample(node: AST.Node, flags: string): string {
  switch (node.type) {
    case 'Pattern':
    case 'Group':
    case 'CapturingGroup':
      return sample(node.alternatives[0]!, flags);
    case 'Alternative':
      return node.elements.map((element) => sample(element, flags)).join('');
    case 'Quantifier':
      return sample(node.element, flags).repeat(Math.min(node.min, 50));
    case 'Character':
      return String.fromCodePoint(node.value);
    case 'CharacterClass':
    case 'CharacterSet':
      return findSigns(node, flags)[0] ?? '';
    case 'Assertion':
      return node.kind === 'lookahead' && !node.negate ? sample(node.alternatives[0]!, flags) : '';
    default:
      return '';
  }
}

/** What a text could repeat to keep the expression busy, and what could stand before that. */
function findParts(pattern: AST.Pattern, flags: string) {
  const repeated = new Set<string>();
  const signs = new Set<string>();
  const heads = new Set(['', 'a']);
  function visit(node: AST.Node, before: string) {
    if (node.type === 'Quantifier') {
      heads.add(before);
      repeated.add(sample(node.element, flags));
      if (node.element.type.startsWith('Character')) findSigns(node.element, flags).forEach((sign) => signs.add(sign));
      visit(node.element, before);
    } else if (node.type === 'Alternative') {
      let head = before;
      for (const element of node.elements) {
        visit(element, head);
        head += sample(element, flags);
        repeated.add(head);
      }
    } else if ('alternatives' in node) {
      for (const alternative of node.alternatives) visit(alternative, before);
    }
  }
  visit(pattern, '');
  return {
    repeated: [...new Set([...repeated, ...signs])].filter(Boolean).slice(0, MAX_REPEATED),
    heads: [...heads].slice(0, MAX_HEADS),
  };
}

/** Functions that make a text of about a given length, each hard for the expression in a way of its own. */
export function listHostileTexts({ source, flags }: RegExp) {
  const unicode = { unicode: flags.includes('u'), unicodeSets: flags.includes('v') };
  const { repeated, heads } = findParts(new RegExpParser().parsePattern(source, 0, source.length, unicode), flags);
  return heads.flatMap((head) =>
    repeated.flatMap((part) =>
      [STRANGE, `${part.slice(0, -1)}${STRANGE}`, '\n', 'a'].map(
        (tail) => (length: number) => head + part.repeat(Math.ceil(length / part.length)) + tail,
      ),
    ),
  );
}
