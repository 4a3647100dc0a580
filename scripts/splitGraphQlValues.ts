import { readFileSync } from 'node:fs';
import { stripTypeScriptTypes } from 'node:module';
import { join } from 'node:path';
import { ROOT } from './lib/run.ts';
import { writeGenerated } from './lib/writeGenerated.ts';

/** Gives each generated document and enum a module of its own, for `importGraphQlValues.cjs` to point at. */
export async function splitGraphQlValues(): Promise<void> {
  const code = stripTypeScriptTypes(readFileSync(join(ROOT, 'common/generated/graphql.ts'), 'utf8'));
  const values = (await import(`data:text/javascript,${encodeURIComponent(code)}`)) as Record<string, unknown>;

  for (const [name, value] of Object.entries(values)) {
    writeGenerated(`common/generated/values/${name}.js`, `export const ${name} = ${JSON.stringify(value)};\n`);
  }
}
