/*
 * Answers the app's calls to native modules without a phone. `getModule` gives null for modules
 * that the system is meant to lack, and otherwise wraps the known functions so that every other
 * name is a function that does nothing. Sizes and colours come from the look, time from the clock,
 * and stored values from the record that is passed in. Each wrapped module is kept, so a module
 * has to be put into `modules` before it is first asked for.
 */
import { noop } from 'es-toolkit';
import type { Clock } from './clock.ts';
import type { Look } from './phones.ts';

export type NativeModule = Record<string, unknown>;

/** Names that promise an answer. */
const PROMISES = /Async$|^(get|set|is|has|request|multi|refresh|start|stop|open|show)[A-Z]/;

/** Some of the app's classes extend these, so they can't be arrow functions. */
const answerNothing = (name: string) =>
  function () {
    // `getItem` and `loadAsync` give a promise of null, so that callers can wait for them.
    // `settle` gives undefined, as no capital follows "set".
    return PROMISES.test(name) ? Promise.resolve(null) : undefined;
  };

/** A module whose other functions exist as well, but do nothing. */
export function withRest<Known extends object>(known: Known): Known {
  // `then` has to be undefined: as a function that does nothing, it would make an `await` of the
  // module wait forever. `toJSON` would likewise make `JSON.stringify` leave the module out.
  const rest: NativeModule = {
    getConstants: () => ({}),
    addListener: () => ({ remove: noop }),
    then: undefined,
    toJSON: undefined,
  };
  return new Proxy(known, {
    get(module, name) {
      // Symbols are looked up on the module alone, because the language itself asks for them and
      // shouldn't get a made-up function.
      if (name in module || typeof name === 'symbol') return Reflect.get(module, name) as unknown;
      // Kept once made, so that reading a name twice gives the same function.
      return name in rest ? rest[name] : (rest[name] = answerNothing(name));
    },
  });
}

/** Without these, the app and its libraries use something simpler, or what the other system has. */
const ABSENT = {
  both: `PlatformLocalStorage RNC_AsyncSQLiteDBStorage RNEdgeToEdge UIManager NativeUnimoduleProxy NativeModulesProxy
    NativeIntersectionObserverCxx NativeMutationObserverCxx NativeResizeObserverCxx
    ExpoUpdates ExpoGo EXDevLauncher ExpoObserve FinanceKitSync`,
  ios: `NativeAnimatedModule AccessibilityInfo IntentAndroid ToastAndroid PermissionsAndroid DialogManagerAndroid
    AndroidWidget HeadlessJsTaskSupport DeviceEventManager SoundManager ExpoNotificationChannelManager`,
  android: `NativeAnimatedTurboModule AccessibilityManager LinkingManager ActionSheetManager AlertManager
    SettingsManager PushNotificationManager ExpoAppleAuthentication`,
};

const ANIMATION_MS = 300;

type Done = (error: null, value?: unknown) => void;

/** What the phone can do, as far as the app needs it to draw its screens. */
export function createNativeModules(look: Look, clock: Clock, storage: Record<string, string>) {
  const { os, width, height, top, bottom, isDark, textScale = 1 } = look;
  const scale = 3;
  const screen = { width, height, scale, fontScale: textScale };
  // Android's sizes are given in pixels: a width of 412 becomes 1236, at 480 dots per inch.
  const pixels = { ...screen, width: width * scale, height: height * scale, densityDpi: 160 * scale };
  const animated = {
    // Reports the end after a fixed time on the given clock, whatever the animation's own settings
    // are.
    startAnimatingNode: (_id: number, _tag: number, _config: object, done: (result: object) => void) =>
      void clock.add(() => done({ finished: true }), ANIMATION_MS),
  };
  let lastUuid = 0;

  const modules: Record<string, NativeModule> = {
    PlatformConstants: {
      getConstants: () => ({ osVersion: '18.4', interfaceIdiom: 'phone', Version: 35, uiMode: 'normal' }),
    },
    DeviceInfo: {
      getConstants: () => ({
        isEdgeToEdge: true,
        Dimensions:
          os === 'ios' ? { window: screen, screen } : { windowPhysicalPixels: pixels, screenPhysicalPixels: pixels },
      }),
    },
    SourceCode: { getConstants: () => ({ scriptURL: 'file:///app/main.jsbundle' }) },
    RNCSafeAreaContext: {
      getConstants: () => ({
        initialWindowMetrics: { frame: { x: 0, y: 0, width, height }, insets: { top, bottom, left: 0, right: 0 } },
      }),
    },
    Appearance: { getColorScheme: () => (isDark ? 'dark' : 'light') },
    NativeMicrotasksCxx: { queueMicrotask },
    NativePerformanceCxx: { now: clock.now, getSupportedPerformanceEntryTypes: () => [] },
    NativeAnimatedModule: animated,
    NativeAnimatedTurboModule: animated,
    RNCNetInfo: {
      getCurrentState: () => Promise.resolve({ type: 'wifi', isConnected: true, isInternetReachable: true }),
    },
    RNCAsyncStorage: {
      // Answers in the order of the keys, with null for one that isn't stored, and calls back
      // before it returns.
      multiGet(keys: string[], done: Done) {
        const entries = keys.map((key) => [key, storage[key] ?? null]);
        done(null, entries);
      },
      // Reports success but keeps nothing, so later reads still give what was there at the start.
      multiSet: (_entries: string[][], done: Done) => done(null),
      multiRemove: (_keys: string[], done: Done) => done(null),
    },
    ExpoSecureStore: { getValueWithKeyAsync: (key: string) => Promise.resolve(storage[key] ?? null) },
    ExponentConstants: { manifest: { name: 'Quorvan', scheme: 'quorvan', version: '1.0.0', extra: {} } },
    ExpoCrypto: {
      // Counts up, so the ids differ from each other but are the same in each run.
      randomUUID: () => `00000000-0000-4000-8000-${String((lastUuid += 1)).padStart(12, '0')}`,
      getRandomValues: (values: Uint8Array) => values.fill(7),
    },
    ExpoFontLoader: { getLoadedFonts: () => [] },
  };

  // The lists run over several lines, so they are split at any white space.
  const absent = new Set(`${ABSENT.both} ${ABSENT[os]}`.split(/\s+/));
  const made: Record<string, NativeModule> = {};
  return {
    /** More can be put in here before the app starts. */
    modules,
    // Absence goes first, even for a module that is defined above: iOS gets no
    // `NativeAnimatedModule`, and Android no `NativeAnimatedTurboModule`.
    getModule: (name: string) => (absent.has(name) ? null : (made[name] ??= withRest(modules[name] ?? {}))),
  };
}
