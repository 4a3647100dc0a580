import { parentPort, workerData } from 'node:worker_threads';
import { memoize, upperFirst } from 'es-toolkit';
import { describeError, startApp, type App, type AppOptions, type Button, type News, type Route } from './app.ts';
import { drawScreen } from './drawScreen.ts';
import { findProblems } from './findProblems.ts';

/** What a worker thread is to do: run the app on one phone, and open its screens one after the other. */
export interface Visit extends Omit<AppOptions, 'report' | 'news'> {
  /** Only the screens whose path or name has this in it, or one path and what to press there: "budget>Groceries". */
  name: string;
  /** How many presses to go from a screen's address. */
  depth: number;
}

export interface VisitedScreen {
  path: string;
  problems: string[];
  /** As HTML. */
  drawing?: string;
}

/** A screen or a state of one: an address, and what was pressed from there. */
interface Way {
  path: string;
  presses: Button[];
  /** The buttons that were first met here. */
  next: Button[];
}

/** Of a menu's entries or a list's rows, so many are pressed, if the app itself has named them. Otherwise one is. */
const MAX_ALIKE = 8;

/** What no record of the household can give. */
const NAMES: Record<string, string> = { widgetName: 'Budget', dataProvider: 'PLAID' };
/** For parameters that aren't called like the records that they mean. */
const TYPES: Record<string, string> = {
  eventId: 'GoalEvent',
  insightId: 'FinancialInsightType',
  recordId: 'GoalAccountReconciliationRecord',
};
const PARAMETER = /:(\w+)\??/g;

/** The path with what the server has named so far: "goals/savings/7" for "goals/savings/:goalId". */
function fillIn(path: string, { ids, links }: News) {
  const pattern = new RegExp(`^${path.replaceAll(PARAMETER, '[^/]+')}$`);
  const fromNews = [...links].find((link) => pattern.test(link));
  return (
    fromNews ??
    path.replaceAll(PARAMETER, (_, name: string) => {
      const type = TYPES[name] ?? upperFirst(name.replace(/Id$/, ''));
      return NAMES[name] ?? [...ids].find(([other]) => other.endsWith(type))?.[1] ?? '1';
    })
  );
}

const tell = (screen: VisitedScreen) => parentPort?.postMessage(screen);

async function visitScreens({ name, depth, ...options }: Visit) {
  const news: News = { ids: new Map(), texts: new Set(), links: new Set() };
  /** Those that haven't been told yet. */
  let errors: string[] = [];
  let hasFailed = false;
  const report = (error: string) => void errors.push(error);
  for (const event of ['uncaughtException', 'unhandledRejection']) {
    process.on(event, (error) => report(describeError(error)));
  }
  const start = () => startApp({ ...options, news, report });
  let app: App = await start();
  if (!news.ids.has('User')) report('The app is not signed in');

  const [wanted = '', ...names] = name.split('>');
  const isWanted = ({ path, routeName }: Route) =>
    names.length > 0 ? path === wanted : `${path} ${routeName}`.toLowerCase().includes(wanted.toLowerCase());
  const paths = app
    .listRoutes()
    .flatMap((route) => (route.path && isWanted(route) ? route.path : []))
    // Those that need an id come last, when the server has named most things.
    .sort((a, b) => Number(a.includes(':')) - Number(b.includes(':')));
  if (paths.length === 0) report(`No screen with an address is called "${wanted}"`);

  function look(path: string, isDrawnAlways = false) {
    const root = app.getRoot();
    const problems = [...new Set([...errors, ...findProblems(root, options.look, news.texts)])];
    const isDrawn = isDrawnAlways || problems.length > 0;
    const drawing = isDrawn ? drawScreen(root, options.look, app.scrolls, options.serverUrl) : undefined;
    tell({ path, problems, drawing });
    hasFailed = errors.length > 0;
    errors = [];
  }

  const isOwnLabel = memoize(
    (label: string) => !/\d/.test(label) && ![...news.texts].some((text) => text.length > 2 && label.includes(text)),
  );
  const getKind = ({ makers, label }: Button) => `${isOwnLabel(label) ? label : ''} ${makers}`;
  const find = (wanted: Button) => app.listButtons().find((button) => getKind(button) === getKind(wanted));

  async function go({ path, presses }: Way) {
    // An error screen may be in front of everything.
    if (hasFailed || app.hasEnded()) app = await start();
    else await app.close();
    hasFailed = false;
    await app.open(fillIn(path, news));
    for (const press of presses) {
      const button = find(press);
      if (button) await app.touch(button.view);
    }
  }

  const known = new Set<string>();
  const counts = new Map<string, number>();
  const listNewButtons = () =>
    app.listButtons().filter((button) => {
      const [kind, count] = [getKind(button), counts.get(button.makers) ?? 0];
      if (known.has(kind) || count >= MAX_ALIKE) return false;
      known.add(kind);
      counts.set(button.makers, count + 1);
      return true;
    });

  const ways: Way[] = [];

  /** Presses what was first met there, and looks at what comes. `front` is the screen's, if the app is there already. */
  async function pressAll(way: Way, front?: number) {
    let isUntouched = front !== undefined;
    for (const wanted of way.next) {
      if (!isUntouched && (hasFailed || front === undefined || !(await app.close(front)) || !find(wanted))) {
        await go(way);
        front = app.getFront();
        isUntouched = true;
      }
      const button = find(wanted);
      if (!button) continue;
      isUntouched = false;
      await app.touch(button.view);
      const presses = [...way.presses, button];
      look([way.path, ...presses.map(({ label }) => label)].join('>'));
      const next = presses.length < depth ? listNewButtons() : [];
      if (next.length > 0) ways.push({ path: way.path, presses, next });
    }
  }

  for (const path of paths) {
    const way: Way = { path, presses: [], next: [] };
    await go(way);
    for (const press of names) {
      const buttons = app.listButtons();
      const button = buttons.find(({ label }) => label === press) ?? buttons.find(({ label }) => label.includes(press));
      if (button) await app.touch(button.view);
      else report(`Nothing to press is called "${press}"`);
    }
    look([path, ...names].join('>'), true);
    if (names.length > 0 || depth === 0) continue;
    way.next = listNewButtons();
    await pressAll(way, app.getFront());
  }
  // What they led to comes later, the nearest first.
  for (const way of ways) await pressAll(way);
  tell({ path: 'end', problems: errors });
}

await visitScreens(workerData as Visit).catch((error) => tell({ path: 'start', problems: [describeError(error)] }));
process.exit();
