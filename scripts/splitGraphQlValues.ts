import { existsSync, mkdirSync, readFileSync, writeFileSync } from 'node:fs';
import { stripTypeScriptTypes } from 'node:module';
import { join } from 'node:path';
import { ROOT } from './lib/run.ts';

const GENERATED = join(ROOT, 'common', 'generated');

/** Gives each generated document and enum a module of its own, for `importGraphQlValues.cjs` to point at. */
export async function splitGraphQlValues(): Promise<void> {
  const code = stripTypeScriptTypes(readFileSync(join(GENERATED, 'graphql.ts'), 'utf8'));
  const values = (await import(`data:text/javascript,${encodeURIComponent(code)}`)) as Record<string, unknown>;

  mkdirSync(join(GENERATED, 'values'), { recursive: true });
  for (const [name, value] of Object.entries(values)) {
    const file = join(GENERATED, 'values', `${name}.js`);
    const text = `export const ${name} = ${JSON.stringify(value)};\n`;
    if (!existsSync(file) || readFileSync(file, 'utf8') !== text) writeFileSync(file, text);
  }
}
