import { createHash } from 'node:crypto';
import { globSync, readFileSync, rmSync, writeFileSync } from 'node:fs';
import { basename, join } from 'node:path';
import { partition } from 'es-toolkit';
import { ROOT } from './run.ts';

/** The dashboard's cards by their files' names, with those that a start may show first marked. */
const CARDS = readFileSync(join(ROOT, 'src/screens/dashboard/widgets.ts'), 'utf8')
  .split("import('")
  .slice(1)
  .map((text) => ({ name: basename(text.slice(0, text.indexOf("'"))), isFirst: text.includes('askAhead:') }));

const [firstCards, otherCards] = partition(CARDS, ({ isFirst }) => isFirst);

/** The first screen of somebody signed in. */
const DASHBOARD = ['DashboardScreen', ...firstCards.map(({ name }) => name)];

/** The other tabs, and what is most often opened from the dashboard. */
const FETCHED_AHEAD = [
  'AccountsScreen',
  'TransactionsScreen',
  'CashFlowScreen',
  'BudgetScreen',
  'TransactionDetailScreen',
  'NotificationsScreen',
  'SettingsScreen',
  'ReviewScreen',
  'MagicImportsScreen',
];

/**
 * What a start loads: signed out, to sign in, signed in, for the first chart, for the cards below the fold, and last, once
 * all of that stands, what may come next.
 */
const STARTS = [
  ['WelcomeScreen'],
  ['LoginScreen'],
  DASHBOARD,
  ['ChartCanvas'],
  otherCards.map(({ name }) => name),
  FETCHED_AHEAD,
];

/** Shared code that this many screens need is fetched whole with the first of them. */
const MANY = 3;

/** The scripts that one `import()` needs, as Metro writes them beside it. */
const LIST = /\[(?:"\/_expo\/[^"]+\.js",?)+\]/g;
const SCRIPT_NAME = /[\w-]+-[0-9a-f]{32}(?=\.js)/g;

/** The file that a script was made from. */
const getFileName = (script = '') => script.slice(0, script.lastIndexOf('-'));

const hash = (text: string) => createHash('md5').update(text).digest('hex');

function chooseGroup(users: string[][]) {
  const starts = STARTS.map((start) => users.some(([screen]) => start.includes(getFileName(screen))));
  // What comes after the dashboard finds its scripts there.
  const dashboard = STARTS.indexOf(DASHBOARD);
  if (starts[dashboard]) starts.fill(false, dashboard + 1);
  if (starts.includes(true)) return `start${starts.map(Number).join('')}`;
  return users.length >= MANY ? 'common' : undefined;
}

/** Runs before the app's first script has arrived, and for somebody signed in fetches the dashboard's beside it. */
const writePreloads = (scripts: string[]) => `if (localStorage.getItem('credentials:userToken'))
  for (const href of ${JSON.stringify(scripts)})
    document.head.append(Object.assign(document.createElement('link'), { rel: 'preload', as: 'script', href }));
`;

/**
 * Metro gives each set of screens that share some code a script for it: hundreds, most of them tiny, and every
 * `import()` lists dozens. Here they become a few, so that a start makes few requests, and a further screen adds next
 * to nothing to the first script. Gives the addresses of those that the dashboard needs.
 */
export function mergeChunks(webDir: string): string[] {
  const files = globSync('_expo/static/js/web/*.js', { cwd: webDir }).sort();
  const texts = new Map(files.map((file) => [basename(file, '.js'), readFileSync(join(webDir, file), 'utf8')]));
  const lists = new Map<string, string[]>();
  for (const text of texts.values()) {
    for (const [list] of text.matchAll(LIST)) lists.set(list, list.match(SCRIPT_NAME) ?? []);
  }

  const fetched = [...texts.keys()].map(getFileName);
  const missing = STARTS.flat().filter((name) => !fetched.includes(name));
  if (firstCards.length === 0) missing.push('a card with `askAhead`');
  if (missing.length > 0) throw new Error(`The app's start needs what no import() fetches: ${missing.join(', ')}.`);

  const groups = new Map<string, string[]>();
  for (const name of texts.keys()) {
    if (!name.startsWith('__shared-')) continue;
    const group = chooseGroup([...lists.values()].filter((list) => list.includes(name)));
    if (group) groups.set(group, [...(groups.get(group) ?? []), name]);
  }

  // Browsers keep a script for good, so one whose text changes here gets another name.
  const plan = hash(JSON.stringify([...groups]));
  const newNames = new Map<string, string>();
  for (const [name, text] of texts) if (text.match(LIST)) newNames.set(name, name.slice(0, -32) + hash(name + plan));
  for (const [group, names] of groups) for (const name of names) newNames.set(name, `__${group}-${plan}`);

  const rename = (text: string) =>
    text
      .replace(SCRIPT_NAME, (name) => newNames.get(name) ?? name)
      .replace(LIST, (list) => JSON.stringify([...new Set(JSON.parse(list) as string[])]));
  const merged = Map.groupBy(texts, ([name]) => newNames.get(name) ?? name);
  for (const file of files) rmSync(join(webDir, file));
  for (const [name, parts] of merged) {
    writeFileSync(join(webDir, `_expo/static/js/web/${name}.js`), parts.map(([, text]) => rename(text)).join('\n'));
  }

  const dashboard = [...lists.keys()]
    .filter((list) => DASHBOARD.includes(getFileName(lists.get(list)?.[0])))
    .map(rename);
  const dashboardScripts = [...new Set(dashboard.flatMap((list) => JSON.parse(list) as string[]))];
  const preloads = writePreloads(dashboardScripts);
  const preloadFile = `_expo/static/js/web/preload-${hash(preloads)}.js`;
  writeFileSync(join(webDir, preloadFile), preloads);

  const head = [
    `<script src="/${preloadFile}" async></script>`,
    ...globSync('assets/assets/fonts/*.woff2', { cwd: webDir }).map(
      (file) => `<link rel="preload" href="/${file}" as="font" type="font/woff2" crossorigin>`,
    ),
  ];
  const page = join(webDir, 'index.html');
  writeFileSync(page, rename(readFileSync(page, 'utf8')).replace('</head>', `${head.join('')}</head>`));
  return dashboardScripts;
}
