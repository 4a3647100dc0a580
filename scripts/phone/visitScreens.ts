import { parentPort, workerData } from 'node:worker_threads';
import { memoize, sortBy } from 'es-toolkit';
import { describeError, startApp, type App, type AppOptions, type Button, type News, type Route } from './app.ts';
import { drawScreen } from './drawScreen.ts';
import { findProblems } from './findProblems.ts';
import { isBlank } from './isBlank.ts';
import { listAddresses } from './listAddresses.ts';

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
  /** At the end: the screens that the household has no record for, and the buttons that weren't pressed. */
  left?: string[];
}

/** How to come to a screen, or to a state of one. */
interface Way {
  /** As in "budget>Groceries". */
  name: string;
  address: string;
  presses: Button[];
}

/** On each phone. So the run ends, and at the same point each time. */
const MAX_PRESSES = 1000;
/** Of a menu's entries or a list's rows, so many are pressed, if the app itself has named them. Otherwise one is. */
const MAX_ALIKE = 8;

/** So many records are tried until a screen has something to show: not every account is a debt. */
const MAX_TRIES = 20;

const tell = (screen: VisitedScreen) => parentPort?.postMessage(screen);

async function visitScreens({ name, depth, ...options }: Visit) {
  const news: News = { ids: new Map(), texts: new Set() };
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

  const isEmpty = () => isBlank(app.getRoot(), options.look, app.scrolls);

  function look(path: string, isDrawnAlways = false) {
    const root = app.getRoot();
    const problems = [...new Set([...errors, ...findProblems(root, options.look, news.texts)])];
    if (isEmpty()) problems.push('There is next to nothing to see');
    const isDrawn = isDrawnAlways || problems.length > 0;
    const drawing = isDrawn ? drawScreen(root, options.look, app.scrolls, options.serverUrl) : undefined;
    tell({ path, problems, drawing });
    hasFailed = errors.length > 0;
    errors = [];
  }

  const isOwnLabel = memoize(
    (label: string) => !/\d/.test(label) && ![...news.texts].some((text) => text.length > 2 && label.includes(text)),
  );
  const getKind = ({ makers, place, label }: Button) => `${isOwnLabel(label) ? label : ''} ${place} ${makers}`;
  const find = (wanted: Button) => app.listButtons().find((button) => getKind(button) === getKind(wanted));

  async function go({ address, presses }: Way) {
    // An error screen may be in front of everything.
    if (hasFailed || app.hasEnded()) app = await start();
    else await app.close();
    hasFailed = false;
    await app.open(address);
    for (const press of presses) {
      const button = find(press);
      if (button) await app.touch(button.view);
    }
    return app.getFront();
  }

  /** Opens the first record with which the screen isn't empty. */
  async function openFirst(path: string) {
    let way: Way | undefined;
    for (const address of listAddresses(path, news.ids).slice(0, MAX_TRIES)) {
      way = { name: path, address, presses: [] };
      await go(way);
      if (!isEmpty()) break;
    }
    return way;
  }

  const known = new Set<string>();
  const counts = new Map<string, number>();
  /** The buttons that wait to be pressed, by where they were first met. */
  const waiting: { way: Way; buttons: Button[] }[] = [];
  const left: string[] = [];

  function noteButtons(way: Way) {
    const buttons = app.listButtons().filter((button) => {
      const [kind, count] = [getKind(button), counts.get(button.makers) ?? 0];
      if (known.has(kind) || count >= MAX_ALIKE) return false;
      known.add(kind);
      counts.set(button.makers, count + 1);
      return true;
    });
    // Rows and months come last, since these can change what the screen shows.
    waiting.push({ way, buttons: sortBy(buttons, [({ label }) => !isOwnLabel(label)]) });
  }

  async function pressAll(way: Way, buttons: Button[]) {
    let front = await go(way);
    let isFresh = true;
    for (const wanted of buttons) {
      // What the last press has opened can mostly be sent away.
      const isBack = isFresh || (!hasFailed && !app.hasEnded() && (await app.close(front)) && find(wanted));
      if (!isBack) front = await go(way);
      const button = find(wanted);
      isFresh = !button;
      const next = { ...way, name: `${way.name}>${wanted.label}`, presses: [...way.presses, wanted] };
      if (!button) {
        left.push(next.name);
        continue;
      }
      await app.touch(button.view);
      look(next.name);
      if (next.presses.length < depth) noteButtons(next);
    }
  }

  // All addresses come first, before any press changes what they show.
  for (const path of paths) {
    const way = await openFirst(path);
    if (!way) {
      left.push(path);
      continue;
    }
    for (const press of names) {
      const buttons = app.listButtons();
      const button = buttons.find(({ label }) => label === press) ?? buttons.find(({ label }) => label.includes(press));
      if (button) await app.touch(button.view);
      else report(`Nothing to press is called "${press}"`);
    }
    look([path, ...names].join('>'), true);
    if (names.length === 0 && depth > 0) noteButtons(way);
  }
  /** Where most is new, a screen differs most from those before. */
  const takeNext = () => waiting.sort((a, b) => b.buttons.length - a.buttons.length).shift();
  let pressesLeft = MAX_PRESSES;
  for (let next = takeNext(); next; next = takeNext()) {
    const { way, buttons } = next;
    if (pressesLeft > 0) await pressAll(way, buttons);
    else left.push(...buttons.map(({ label }) => `${way.name}>${label}`));
    pressesLeft -= buttons.length;
  }
  tell({ path: 'end', problems: errors, left });
}

await visitScreens(workerData as Visit).catch((error) => tell({ path: 'start', problems: [describeError(error)] }));
process.exit();
