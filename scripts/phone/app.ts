import { setImmediate as nextTurn } from 'node:timers/promises';
import vm from 'node:vm';
import { clamp, noop } from 'es-toolkit';
import { createClock } from './clock.ts';
import { createLayout } from './layout.ts';
import { createNativeModules, withRest } from './nativeModules.ts';
import type { Look } from './phones.ts';
import { createUiThread } from './uiThread.ts';
import {
  createViewTree,
  findFront,
  getText,
  isButton,
  isLayer,
  isScrollView,
  listShown,
  NOWHERE,
  type Place,
  type View,
} from './views.ts';

export type App = Awaited<ReturnType<typeof startApp>>;

/** What the server has said so far. */
export interface News {
  /** Of each type of record. */
  ids: Map<string, Set<string>>;
  texts: Set<string>;
}

export interface AppOptions {
  look: Look;
  /** The release bundle, as JavaScript with its names. */
  bundle: string;
  news: News;
  serverUrl: string;
  /** What earlier runs have left on the phone, by key. */
  storage: Record<string, string>;
  report: (problem: string) => void;
}

type Emit = (name: string, body?: unknown) => void;
type Dispatch = (handle: unknown, event: string, body: object) => void;
export interface Route {
  routeName: string;
  path?: string;
}
export interface Button {
  view: View;
  label: string;
  /** The names of the components that made it: those of a list's rows are the same. */
  makers: string;
  /** Which it is of several that one component draws side by side. */
  place: number;
}

/** Long enough for a screen to come in and its charts to be drawn. */
const SETTLE_MS = 3500;
/** The app waits up to 700 ms for the end of a transition, which nothing here tells it, and takes some presses only then. */
const CLOSE_MS = 800;
const PRESS_MS = 200;
/** Of screens that lie over each other. */
const MAX_DEPTH = 6;
const ERROR_LEVEL = 3;
/** So many components around a button tell it from other kinds. */
const MAKERS = 12;

export const describeError = (error: unknown) =>
  String((error as Error | undefined)?.stack ?? error)
    .split('\n')
    .slice(0, 4)
    .join('\n');

interface Maker {
  return: Maker | null;
  sibling: Maker | null;
  index: number;
  key: string | null;
  type: { name?: string } | string | null;
}

/** As a screen reader says it. */
const getName = (view: View) => (view.props.accessibilityLabel ?? getText(view)).replace(/\s+/g, ' ').trim();

/** The names of the components around a view: those of a list's rows are the same. */
function getMakers({ handle }: View) {
  const names: string[] = [];
  for (let maker = handle as Maker | null; maker && names.length < MAKERS; maker = maker.return) {
    const name = typeof maker.type === 'function' && (maker.type as { name: string }).name;
    if (name) names.push(name);
  }
  return names.join();
}

/** The place of a view, or of what it is all of, beside its siblings. Rows are told apart by keys, and have none. */
function getOwnPlace({ handle }: View) {
  let maker = handle as Maker;
  while (maker.return && maker.index === 0 && !maker.sibling) maker = maker.return;
  return maker.key === null ? maker.index : 0;
}

/** Runs a phone's bundle with React's own renderer, and with stand-ins for all that a phone brings to it. */
export async function startApp({ look, bundle, news, serverUrl, storage, report }: AppOptions) {
  const context = vm.createContext(vm.constants.DONT_CONTEXTIFY) as Record<string, unknown>;
  const clock = createClock();
  const tree = createViewTree();
  const layOut = createLayout(look);
  const scrolls = new Map<number, { x: number; y: number }>();
  const toldPlaces = new Map<number, string>();
  const callables: Record<string, () => object> = {};
  let dispatch: Dispatch = noop;
  const openRequests = new Set<Promise<unknown>>();
  let root: View | undefined;
  let hasEnded = false;

  const tellError = (error: unknown) => report(describeError(error));

  function getRoot(): View {
    if (!root || tree.hasChanged) root = layOut(tree.children);
    tree.hasChanged = false;
    return root;
  }

  function noteRecord(key: string, value: string | { id?: string; __typename?: string } | null) {
    if (typeof value === 'string') {
      // Nobody has named anything "Transaction", and a tab that says "Transact…" mustn't pass for it.
      if (key !== '__typename') news.texts.add(value);
    } else if (value?.id && value.__typename) {
      news.ids.set(value.__typename, (news.ids.get(value.__typename) ?? new Set()).add(value.id));
    }
    return value;
  }

  // --- What the app asks of the phone.

  async function request(url: string, { method, headers, body }: RequestInit = {}) {
    const address = String(url).replace(/^https?:\/\/[^/]+/, serverUrl);
    // The household's next app needs the session, too.
    const isSigningOut = address.endsWith('/auth/logout/');
    hasEnded ||= isSigningOut;
    const answer = isSigningOut
      ? new Response()
      : await fetch(address, { method, headers: Object.entries(headers ?? {}), body });
    const text = await answer.text();
    if (answer.headers.get('content-type')?.includes('json')) JSON.parse(text, noteRecord);
    // The app must get objects of its own kind.
    const { parse } = context.JSON as typeof JSON;
    return Object.assign(answer, {
      text: () => Promise.resolve(text),
      json: () => Promise.resolve(text).then((body): unknown => parse(body)),
    });
  }

  function keepOpen(...args: Parameters<typeof request>) {
    const answer = request(...args);
    const end = answer.then(noop, noop).finally(() => openRequests.delete(end));
    openRequests.add(end);
    return answer;
  }

  /** Where a view is now: what was scrolled lies higher up. */
  function getPlace({ tag }: Pick<View, 'tag'>): Place {
    getRoot();
    const view = tree.views.get(tag);
    const place = { ...(view?.place ?? NOWHERE) };
    for (let outer = view?.parent; outer; outer = outer.parent) {
      place.x -= scrolls.get(outer.tag)?.x ?? 0;
      place.y -= scrolls.get(outer.tag)?.y ?? 0;
    }
    return place;
  }

  function scrollTo(view: View, x = 0, y = 0) {
    const { width, height } = getPlace(view);
    const content = tree.views.get(view.tag)?.children.at(-1)?.place ?? NOWHERE;
    const contentOffset = {
      x: clamp(x, 0, Math.max(0, content.width - width)),
      y: clamp(y, 0, Math.max(0, content.height - height)),
    };
    scrolls.set(view.tag, contentOffset);
    const sizes = { contentSize: content, layoutMeasurement: { width, height } };
    dispatch(view.handle, 'topScroll', { contentOffset, ...sizes, contentInset: NOWHERE, zoomScale: 1 });
  }

  const getBox = (view: View) => {
    const { x, y, width, height } = getPlace(view);
    return [x, y, width, height] as const;
  };
  const { modules, getModule } = createNativeModules(look, clock, storage);
  modules.NativeDOMCxx = {
    getBoundingClientRect: getBox,
    measureInWindow: (view: View, done: (...box: number[]) => void) => done(...getBox(view)),
    measure(view: View, done: (...box: number[]) => void) {
      const { left, top, width, height, x, y } = getPlace(view);
      done(left, top, width, height, x, y);
    },
    measureLayout(view: View, outer: View, _fail: unknown, done: (...box: number[]) => void) {
      const [inner, from] = [getPlace(view), getPlace(outer)];
      done(inner.x - from.x, inner.y - from.y, inner.width, inner.height);
    },
  };
  modules.KeyboardController = { viewPositionInWindow: (tag: number) => Promise.resolve(getPlace({ tag })) };
  const { worklets, reanimated } = createUiThread(report);
  modules.WorkletsModule = { installTurboModule: () => Boolean((context.__workletsModuleProxy = worklets)) };
  modules.ReanimatedModule = { installTurboModule: () => Boolean((context.__reanimatedModuleProxy = reanimated)) };

  // --- What the app finds in its surroundings.

  const allModules = new Proxy({}, { get: (_, name) => getModule(String(name)) });
  const addTimer = (run: (...values: unknown[]) => void, delay?: number, ...values: unknown[]) =>
    clock.add(() => run(...values), Number(delay) || 0);
  /** What Expo's classes are made from. */
  class Emitter {
    addListener() {
      return { remove: noop };
    }
  }
  Object.assign(context, {
    ...{ global: context, window: context, self: context },
    ...{ atob, btoa, TextEncoder, TextDecoder },
    // As no motion runs, most of it is drawn as it ends.
    _REANIMATED_IS_REDUCED_MOTION: true,
    HermesInternal: { hasPromise: () => true },
    nativePerformanceNow: clock.now,
    setTimeout: addTimer,
    setInterval: (run: () => void, delay?: number) => clock.add(run, delay, Number(delay) || 1),
    requestAnimationFrame: (run: (now: number) => void) => clock.add(() => run(clock.now()), 16),
    ...{ clearTimeout: clock.drop, clearInterval: clock.drop, cancelAnimationFrame: clock.drop },
    nativeLoggingHook: (message: string, level: number) => void (level >= ERROR_LEVEL && tellError(message)),
    RN$Bridgeless: true,
    RN$handleException(error: unknown) {
      tellError(error);
      return true;
    },
    RN$registerCallableModule: (name: string, create: () => object) => void (callables[name] = create),
    RN$LegacyInterop_UIManager_getConstants: () => ({}),
    RN$LegacyInterop_UIManager_getConstantsForViewManager: () => ({ NativeProps: {}, Commands: {} }),
    __turboModuleProxy: getModule,
    nativeModuleProxy: allModules,
    expo: {
      ...{ EventEmitter: Emitter, SharedObject: Emitter, NativeModule: Emitter, SharedRef: Emitter },
      modules: allModules,
      reloadAppAsync: () => Promise.resolve(void (hasEnded = true)),
      getViewConfig: () => ({ validAttributes: { source: true, colors: true }, directEventTypes: {} }),
    },
    nativeFabricUIManager: withRest({
      ...tree.commands,
      registerEventHandler: (handler: Dispatch) => void (dispatch = handler),
      dispatchCommand(view: View, name: string, [x, y]: number[] = []) {
        if (name === 'scrollTo') scrollTo(view, x, y);
        if (name === 'scrollToEnd') scrollTo(view, Infinity, Infinity);
      },
      ...{ unstable_DefaultEventPriority: 32, unstable_DiscreteEventPriority: 2 },
      ...{ unstable_ContinuousEventPriority: 8, unstable_IdleEventPriority: 268435456 },
      unstable_getCurrentEventPriority: () => 32,
    }),
  });

  // --- Time.

  function tellPlaces(view = getRoot()) {
    const { tag, handle, props, place, children } = view;
    // An iPhone's menus wait for the system to say that they have left.
    if (isLayer(view) && props.visible === false) clock.add(() => dispatch(handle, 'topDismiss', {}));
    if (props.onLayout && place) {
      const layout = { x: place.left, y: place.top, width: place.width, height: place.height };
      const key = Object.values(layout).join();
      if (toldPlaces.get(tag) !== key) dispatch(handle, 'topLayout', { layout });
      toldPlaces.set(tag, key);
    }
    for (const child of children) tellPlaces(child);
  }

  function runNextTimer(limit: number) {
    try {
      return clock.runNext(limit);
    } catch (error) {
      tellError(error);
      return true;
    }
  }

  /** Lets so much of the app's time pass. It stands still while the server works, however long that takes. */
  async function pass(time: number) {
    const end = clock.now() + time;
    do {
      await nextTurn();
      if (tree.hasChanged) tellPlaces();
      else if (openRequests.size > 0) await Promise.race(openRequests);
    } while (tree.hasChanged || openRequests.size > 0 || runNextTimer(end));
  }

  vm.runInContext(bundle, context, { filename: 'app.js' });
  Object.defineProperty(context, 'fetch', { value: keepOpen });
  const emit: Emit = (name, body) => (callables.RCTDeviceEventEmitter?.() as { emit: Emit }).emit(name, body);
  const registry = callables.AppRegistry?.() as { runApplication: (name: string, options: object) => void };
  registry.runApplication('main', { rootTag: 11, initialProps: {}, fabric: true });
  await pass(SETTLE_MS);

  /** What a module of the app exports, found by the name of one export. */
  function getExports(name: string) {
    const [, id] = /\n\},(\d+),/.exec(bundle.slice(bundle.indexOf(`exports, "${name}"`))) ?? [];
    return (context.__r as (id: number) => Record<string, unknown>)(Number(id));
  }

  /** Scrolls as a person does to what isn't in sight. */
  function bringIntoSight(view: View) {
    for (let outer = view.parent; outer; outer = outer.parent) {
      if (!isScrollView(outer)) continue;
      const [inner, frame] = [getPlace(view), getPlace(outer)];
      const [right, below] = [inner.x - frame.x, inner.y - frame.y];
      const isInSight =
        Math.min(right, below) >= 0 && right + inner.width <= frame.width && below + inner.height <= frame.height;
      if (isInSight) continue;
      const { x = 0, y = 0 } = scrolls.get(outer.tag) ?? {};
      scrollTo(outer, x + right - (frame.width - inner.width) / 2, y + below - (frame.height - inner.height) / 2);
    }
  }

  async function touch(view: View) {
    bringIntoSight(view);
    const touch = { identifier: 0, target: view.tag, pageX: 0, pageY: 0, timestamp: clock.now() };
    dispatch(view.handle, 'topTouchStart', { ...touch, touches: [touch], changedTouches: [touch] });
    await pass(PRESS_MS);
    dispatch(view.handle, 'topTouchEnd', { ...touch, touches: [], changedTouches: [touch] });
    await pass(SETTLE_MS);
  }

  return {
    scrolls,
    getRoot,
    /** Whether the person has signed out, or the app wants to start anew. */
    hasEnded: () => hasEnded,
    listRoutes(): Route[] {
      const { getRoutesByName } = getExports('getRoutesByName') as { getRoutesByName: () => Map<string, Route> };
      return [...getRoutesByName().values()];
    },
    async open(path: string) {
      emit('url', { url: `quorvan://links/${path}` });
      await pass(SETTLE_MS);
    },
    touch,
    /** What can be pressed in front. */
    listButtons: (): Button[] =>
      listShown(findFront(getRoot()))
        .filter((view) => isButton(view) && Number(view.place?.height) > 1)
        .map((view) => ({ view, label: getName(view), makers: getMakers(view), place: getOwnPlace(view) })),
    getFront: () => findFront(getRoot()).tag,
    /** Sends away menus and screens, as swipes do, until this one is in front, or else the first. Tells whether it is. */
    async close(wanted = 0) {
      for (let depth = 0; depth < MAX_DEPTH; depth++) {
        const front = findFront(getRoot());
        if (front.tag === wanted || front.tag === 0) break;
        if (isLayer(front)) dispatch(front.handle, 'topRequestClose', {});
        else dispatch(front.handle, 'topDismissed', { dismissCount: 1 });
        await pass(CLOSE_MS);
      }
      return findFront(getRoot()).tag === wanted;
    },
  };
}
