// Its stand-in for tests is an ordinary function.
const { scheduleOnRN } = require('react-native-worklets');

const HOOKS = ['useAnimatedProps', 'useAnimatedReaction', 'useAnimatedStyle', 'useDerivedValue'];

function checkWorklet({ __closure = [], __initData = {} }) {
  // The compiled form: `let[interpolate,offset]=this.__closure; …`
  const { code = '', location } = __initData;
  // Libraries also capture the native functions of that thread, which look like any other here.
  if (location?.includes('node_modules')) return;
  const names = /let\[(.*?)\]=this\.__closure/.exec(code)?.[1].split(',') ?? [];
  for (const [index, name] of names.entries()) {
    const value = __closure[index];
    const isCalled = new RegExp(`(?<![.\\w$])${name.replaceAll('$', '\\$')}\\(`).test(code);
    if (isCalled && typeof value === 'function' && !value.__workletHash && value !== scheduleOnRN) {
      throw new Error(`${name} is no worklet, and calling it on the UI thread ends the app.`);
    }
  }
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
