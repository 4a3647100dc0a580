import { generateEmoji } from './generateEmoji.ts';
import { generateIcons } from './generateIcons.ts';
import { generateSchemaText } from './generateSchemaText.ts';
import { generateTheme } from './generateTheme.ts';
import { generateFactories } from './generateFactories.ts';
import { main, run, ToolError } from './lib/run.ts';
import { splitGraphQlValues } from './splitGraphQlValues.ts';

async function graphql() {
  await run(['graphql-codegen', '--errors-only']);
  await splitGraphQlValues();
  generateSchemaText();
  generateFactories();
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
  const unknown = names.find((name) => !(name in steps));
  if (unknown) throw new ToolError(`There is no step "${unknown}", only ${Object.keys(steps).join(', ')}.`);
  await Promise.all(names.map(async (name) => await steps[name]?.()));
}

if (import.meta.main) await main(() => generate(process.argv.length > 2 ? process.argv.slice(2) : undefined));
