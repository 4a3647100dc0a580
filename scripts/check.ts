import { FORMAT, GENERATION, IMPORT_RULES, LINT_OF_CHANGES, runChecks, TYPES } from './lib/checks.ts';
import { main } from './lib/run.ts';

await main(() => runChecks([[[GENERATION]], [[TYPES], [LINT_OF_CHANGES], [IMPORT_RULES, FORMAT]]]));
