import { globSync, readFileSync } from 'node:fs';
import { join } from 'node:path';
import { runInNewContext } from 'node:vm';
import ts from 'typescript';
import { listHostileTexts } from './testing/hostileTexts.ts';

const ROOT = join(__dirname, '..');
const SOURCES = '{backend,common,src}/**/*.{ts,tsx}';
const NOT_SHIPPED = /\.(test|typeTest|stories|bench)\.|\/generated\/|\/testing\//;
/** Most files have no expression, and needn't be parsed. */
const MAY_HAVE_LITERAL = /(?:^|[(,=:[!&|?{};>]|return)\s*\/(?![/*>])/m;
const REPEATS_WITHOUT_END = /[*+]|\{\d+,\}/;

const LENGTH = 4000;
/** Several times what a text of this length takes an expression that reads it once. */
const SUSPECT_MS = 0.2;
/** Four times the text take four times as long, or sixteen times where the time grows with the square. */
const MAX_GROWTH = 8;
/** Long texts keep the largest expressions busy for seconds on a machine that does much else. */
const MAX_MS = 60_000;
/** A busy machine may disturb all runs of a measurement once, but hardly again and again. */
const ATTEMPTS = 4;

interface Found {
  place: string;
  expression: RegExp;
}

function findLiterals(file: string, text: string) {
  const found: Found[] = [];
  const source = ts.createSourceFile(file, text, ts.ScriptTarget.Latest, true);
  const visit = (node: ts.Node) => {
    if (ts.isRegularExpressionLiteral(node)) {
      const end = node.text.lastIndexOf('/');
      const { line } = source.getLineAndCharacterOfPosition(node.getStart());
      const expression = new RegExp(node.text.slice(1, end), node.text.slice(end + 1));
      found.push({ place: `${file}:${line + 1}`, expression });
    }
    ts.forEachChild(node, visit);
  };
  visit(source);
  return found;
}

/** The expressions that a module of the server puts together while it loads. */
function findBuilt(file: string) {
  const found: Found[] = [];
  const original = RegExp;
  globalThis.RegExp = new Proxy(original, {
    construct(target, args: [string, string?]) {
      const expression = new target(...args);
      found.push({ place: file, expression });
      return expression;
    },
  });
  try {
    jest.isolateModules(() => jest.requireActual(join(ROOT, file)));
  } finally {
    globalThis.RegExp = original;
  }
  return found;
}

function measure(expression: RegExp, text: string) {
  const start = performance.now();
  // With the flag "g", this finds every match.
  text.replace(expression, '');
  return performance.now() - start;
}

/** Whatever else the machine does, some run goes undisturbed. */
const measureWell = (expression: RegExp, text: string) =>
  Math.min(...Array.from({ length: 5 }, () => measure(expression, text)));

function growsTooMuch(expression: RegExp, text: string, longer: string) {
  const ms = measureWell(expression, text);
  return ms > SUSPECT_MS && measureWell(expression, longer) > MAX_GROWTH * ms;
}

/** The beginning of a text for which the expression takes more than its length's share. */
function findTrap(expression: RegExp) {
  const trap = listHostileTexts(expression).find((make) => {
    const text = make(LENGTH);
    if (measure(expression, text) < SUSPECT_MS) return false;
    const longer = make(4 * LENGTH);
    return Array.from({ length: ATTEMPTS }).every(() => growsTooMuch(expression, text, longer));
  });
  return trap?.(20);
}

/** The same, for an expression that may never come to an end. */
function findTrapInTime(expression: RegExp) {
  try {
    return runInNewContext('findTrap()', { findTrap: () => findTrap(expression) }, { timeout: MAX_MS }) as string;
  } catch (error) {
    return String(error);
  }
}

// One that fails often tries the same signs from each of them on: `/\s+$/` reads every blank of a run again, and
// `/(?<!\s)\s+$/` reads the run once. The app does that with `trimEnd`, since older browsers know no lookbehind.
test('no expression of server or app takes longer than its text grows', () => {
  const files = globSync(SOURCES, { cwd: ROOT }).filter((file) => !NOT_SHIPPED.test(file));
  const found = files.flatMap((file) => {
    const text = readFileSync(join(ROOT, file), 'utf8');
    return [
      ...(MAY_HAVE_LITERAL.test(text) ? findLiterals(file, text) : []),
      ...(file.startsWith('backend/') && /new RegExp\(/.test(text) ? findBuilt(file) : []),
    ];
  });
  const endless = found.filter(({ expression }) => REPEATS_WITHOUT_END.test(expression.source));
  expect(endless.length).toBeGreaterThan(100);
  const traps = endless.flatMap(({ place, expression }) => {
    const text = findTrapInTime(expression);
    return text === undefined ? [] : `${place} ${String(expression)} on ${JSON.stringify(text)}`;
  });
  expect(traps).toEqual([]);
});
