import { readFileSync, rmSync, writeFileSync } from 'node:fs';
import { join } from 'node:path';

/**
 * Chrome compiles a script that begins with this whole, while it arrives and beside the page's own thread, which would
 * otherwise compile each function at its first call: a quarter of a start on a cheap phone. Other browsers see a comment.
 */
const COMPILE_WHOLE = '//# allFunctionsCalledOnLoad\n';

/** Each is compiled on a thread of its own. */
const PARTS = 3;

const ENTRY = /<script src="\/([^"]+\/index)(-[0-9a-f]+\.js)" defer><\/script>/;

/** Cuts the text between modules, into parts of about one length. */
function cut(text: string): string[] {
  const parts = Array.from({ length: PARTS }, () => '');
  let done = 0;
  for (const module of text.split(/^(?=__d\()/m)) {
    parts[Math.floor((PARTS * done) / text.length)] += module;
    done += module.length;
  }
  return parts;
}

/** Readies the entry script, and the others of a start, to be compiled before they are needed. */
export function compileAhead(webDir: string, startScripts: readonly string[]): void {
  const page = join(webDir, 'index.html');
  const html = readFileSync(page, 'utf8');
  const [tag, name, ending] = ENTRY.exec(html) ?? [];
  if (!tag) throw new Error('The page has no entry script.');

  const entry = join(webDir, `${name}${ending}`);
  const tags = cut(readFileSync(entry, 'utf8')).map((part, index) => {
    writeFileSync(join(webDir, `${name}${index}${ending}`), COMPILE_WHOLE + part);
    return tag.replace(`${name}-`, `${name}${index}-`);
  });
  rmSync(entry);
  writeFileSync(page, html.replace(tag, tags.join('')));

  for (const script of startScripts) {
    const file = join(webDir, script);
    writeFileSync(file, COMPILE_WHOLE + readFileSync(file, 'utf8'));
  }
}
