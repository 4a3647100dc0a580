import { mapValues } from 'es-toolkit';
import { semanticTree } from '@/generated/colors';
import { pickColor, type ColorPair, type LiteralColor, type UiTheme } from './palettes';

type Appearance = { uiTheme: UiTheme };
type Rule = (theme: Appearance) => LiteralColor;
type Tree<Leaf> = { readonly [name: string]: Leaf | Tree<Leaf> };
type WithLeaves<Source, Old, New> = {
  readonly [Key in keyof Source]: Source[Key] extends Old ? New : WithLeaves<Source[Key], Old, New>;
};
type Paths<Source> = {
  [Key in keyof Source & string]: Source[Key] extends string ? Key : `${Key}.${Paths<Source[Key]>}`;
}[keyof Source & string];

export type ColorVariables = WithLeaves<typeof semanticTree, ColorPair, LiteralColor>;
/** A dotted path into the semantic colours, such as "content.secondary". */
export type ColorPath = Paths<ColorVariables>;

const isPair = (node: ColorPair | Tree<ColorPair>): node is ColorPair => Array.isArray(node);

/** Turns a tree of light and dark pairs into a tree of rules that read a theme. */
function deriveFromTokens<Source extends Tree<ColorPair>>(tokens: Source) {
  const derive = (tree: Tree<ColorPair>): Tree<Rule> =>
    mapValues(tree, (node) => (isPair(node) ? ({ uiTheme }: Appearance) => pickColor(node, uiTheme) : derive(node)));
  return derive(tokens) as WithLeaves<Source, ColorPair, Rule>;
}

export const dynamicVariables = { color: deriveFromTokens(semanticTree) };

export function makeStaticVariables<Source extends Tree<Rule>>(rules: Source, theme: Appearance) {
  const evaluate = (tree: Tree<Rule>): Tree<LiteralColor> =>
    mapValues(tree, (node) => (typeof node === 'function' ? node(theme) : evaluate(node)));
  return evaluate(rules) as WithLeaves<Source, Rule, LiteralColor>;
}

/** The colour at a dotted path, or nothing when the path names no colour. */
export function getColorVariable(path: string, colors: ColorVariables): LiteralColor | undefined {
  let node: LiteralColor | Tree<LiteralColor> | undefined = colors;
  for (const key of path.split('.')) node = typeof node === 'object' ? node[key] : undefined;
  return typeof node === 'string' ? node : undefined;
}
