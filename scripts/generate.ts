/*
 * Runs all generation steps, or the named ones, side by side, for other scripts through `generate`
 * and from the command line. The GraphQL step skips its work when a hash of its inputs equals the
 * stamp of its last complete run. Started directly, the script deletes that stamp first, so the
 * step, if asked for, runs whatever its inputs.
 */
import { createHash } from 'node:crypto';
import { existsSync, globSync, readFileSync, rmSync, writeFileSync } from 'node:fs';
import { generateEmoji } from './generateEmoji.ts';
import { generateIcons } from './generateIcons.ts';
import { generateSchemaText } from './generateSchemaText.ts';
import { generateTheme } from './generateTheme.ts';
import { generateFactories } from './generateFactories.ts';
import { main, run, ToolError } from './lib/run.ts';
import { splitGraphQlValues } from './splitGraphQlValues.ts';

const GRAPHQL_STAMP = 'common/generated/graphql.stamp';
const GRAPHQL_SOURCES = [
  'common/graphql/**/*.graphql',
  'codegen.ts',
  'scripts/{generate,split}*.ts',
  'package-lock.json',
];

/** Changes with the schema, a document, or what writes the code for them. */
function fingerprintGraphQl(): string {
  const hash = createHash('sha256');
  // The hash depends on the order in which files are fed to it, so the lists are sorted.
  for (const file of globSync(GRAPHQL_SOURCES).sort()) hash.update(readFileSync(file));
  for (const file of globSync('src/**/*.{ts,tsx}').sort()) {
    // In src only the text of `gql` templates counts, so other edits there leave the stamp valid.
    for (const [document] of readFileSync(file, 'utf8').matchAll(/\bgql\(\s*`[^`]*`/g)) hash.update(document);
  }
  return hash.digest('hex');
}

/** Takes longer than all the rest, and most changes touch no document. */
async function graphql() {
  const stamp = fingerprintGraphQl();
  if (existsSync(GRAPHQL_STAMP) && readFileSync(GRAPHQL_STAMP, 'utf8') === stamp) return;
  await run(['graphql-codegen', '--errors-only']);
  await splitGraphQlValues();
  generateSchemaText();
  generateFactories();
  // Written last: if anything above fails, the old stamp stays and the next run tries again.
  writeFileSync(GRAPHQL_STAMP, stamp);
}

async function styles() {
  generateTheme();
  await run(['uniwind', 'generate-artifacts', '--css', 'src/global.css', '--dts', 'src/generated/uniwind.d.ts']);
}

const steps: Record<string, () => unknown> = {
  graphql,
  styles,
  icons: generateIcons,
  emoji: generateEmoji,
  stories: () => run(['sb-rn-get-stories']),
};

/** Writes everything that is generated and not committed, or only the named steps. */
export async function generate(names = Object.keys(steps)): Promise<void> {
  // Checked before a step starts, so a mistyped name runs none of them.
  const unknown = names.find((name) => !(name in steps));
  if (unknown) throw new ToolError(`There is no step "${unknown}", only ${Object.keys(steps).join(', ')}.`);
  // The async wrapper turns a throw from a synchronous step into a rejection, as for the others.
  await Promise.all(names.map(async (name) => await steps[name]?.()));
}

if (import.meta.main) {
  rmSync(GRAPHQL_STAMP, { force: true });
  // Undefined brings in the default, which is all steps; an empty list would run none.
  await main(() => generate(process.argv.length > 2 ? process.argv.slice(2) : undefined));
}
