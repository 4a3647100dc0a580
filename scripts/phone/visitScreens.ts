import { parentPort, workerData } from 'node:worker_threads';
import { upperFirst } from 'es-toolkit';
import { describeError, startApp, type App, type AppOptions, type Route } from './app.ts';
import { drawScreen } from './drawScreen.ts';
import { findProblems } from './findProblems.ts';
import { getText } from './views.ts';

/** What a worker thread is to do: run the app on one phone, and open its screens one after the other. */
export interface Visit extends Omit<AppOptions, 'report'> {
  /** Only the screens whose path or name has this in it, or one path and what to press there: "budget>Groceries". */
  name: string;
  /** How long to press what the screens have, in seconds. */
  pressingTime: number;
}

export interface VisitedScreen {
  path: string;
  problems: string[];
  /** As HTML. */
  drawing?: string;
}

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
function fillIn(path: string, { ids, links }: App) {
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

async function visitScreens({ name, pressingTime, ...options }: Visit) {
  let errors: string[] = [];
  const report = (error: string) => void errors.push(error);
  for (const event of ['uncaughtException', 'unhandledRejection']) {
    process.on(event, (error) => report(describeError(error)));
  }
  let app = await startApp({ ...options, report });
  if (!app.ids.has('User')) report('The app is not signed in');

  const [wanted = '', ...presses] = name.split('>');
  const isWanted = ({ path, routeName }: Route) =>
    presses.length > 0 ? path === wanted : `${path} ${routeName}`.toLowerCase().includes(wanted.toLowerCase());
  const paths = app
    .listRoutes()
    .flatMap((route) => (route.path && isWanted(route) ? route.path : []))
    // Those that need an id come last, when the server has named most things.
    .sort((a, b) => Number(a.includes(':')) - Number(b.includes(':')));
  if (paths.length === 0) report(`No screen with an address is called "${wanted}"`);
  tell({ path: 'start', problems: errors });

  const pressed = new Set<string>();
  let timeLeft = pressingTime * 1000;

  /** Presses one button of each kind that no screen had before, and looks at what comes. Tells whether it lost its way. */
  async function pressAll(path: string) {
    const startedAt = performance.now();
    const front = app.getFront();
    let isLost = false;
    for (const { view, kind } of app.listButtons()) {
      if (performance.now() - startedAt > timeLeft) break;
      if (pressed.has(kind)) continue;
      pressed.add(kind);
      await app.touch(view);
      const root = app.getRoot();
      const problems = [...errors, ...findProblems(root, options.look, app.names)];
      const label = view.props.accessibilityLabel ?? getText(view);
      const drawing = problems.length > 0 ? drawScreen(root, options.look, app.scrolls, options.serverUrl) : undefined;
      tell({ path: `${path}>${label.trim()}`, problems, drawing });
      isLost = errors.length > 0 || !(await app.close(front));
      if (isLost) break;
    }
    timeLeft -= performance.now() - startedAt;
    return isLost;
  }

  for (const path of paths) {
    errors = [];
    await app.open(fillIn(path, app));
    for (const press of presses) await app.press(press);
    const root = app.getRoot();
    const drawing = drawScreen(root, options.look, app.scrolls, options.serverUrl);
    const found = findProblems(root, options.look, app.names);
    tell({ path: [path, ...presses].join('>'), problems: [...new Set([...errors, ...found])], drawing });
    // Its error screen may be in front of everything, or a question that wants an answer.
    let isLost = errors.length > 0;
    while (isLost || (presses.length === 0 && (await pressAll(path)))) {
      isLost = false;
      errors = [];
      app = await startApp({ ...options, report });
      await app.open(fillIn(path, app));
    }
    await app.close();
  }
}

await visitScreens(workerData as Visit).catch((error) => tell({ path: 'start', problems: [describeError(error)] }));
process.exit();
