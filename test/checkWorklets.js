// Its stand-in for tests is an ordinary function.
const { scheduleOnRN } = require('react-native-worklets');
const { findPlainCalls } = require('../scripts/lib/findPlainCalls');

const HOOKS = ['useAnimatedProps', 'useAnimatedReaction', 'useAnimatedStyle', 'useDerivedValue'];

function checkWorklet({ __closure = [], __initData = {} }) {
  const { code = '', location } = __initData;
  // Libraries also capture the native functions of that thread, which look like any other here.
  if (location?.includes('node_modules')) return;
  const closure = __closure.map((value) => (value === scheduleOnRN ? undefined : value));
  const [name] = findPlainCalls(code, closure);
  if (name) throw new Error(`${name} is no worklet, and calling it on the UI thread ends the app.`);
}

/**
 * Reanimated, as it is on a phone: what its hooks are given runs on the UI thread, where only worklets can be called.
 * In a test it would run like any code.
 */
exports.withCheckedWorklets = (reanimated) => {
  const checked = HOOKS.map((name) => [
    name,
    (...args) => {
      args.filter((arg) => typeof arg === 'function').forEach(checkWorklet);
      return reanimated[name](...args);
    },
  ]);
  return { __esModule: true, ...reanimated, ...Object.fromEntries(checked) };
};
