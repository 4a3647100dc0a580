/* oxlint-disable typescript/no-require-imports -- Each step is evaluated when its turn has come. */

/** A reload has the second one. */
const DASHBOARD_ADDRESSES = ['/', '/dashboard'];

/** Lets the browser draw and answer before the next step. */
const nextTask = () => new Promise((resolve) => setTimeout(resolve));

/** The app's code takes a cheap phone most of a second to evaluate, so it comes in steps. */
async function start() {
  if (DASHBOARD_ADDRESSES.includes(window.location.pathname)) require('./askFirst');
  await nextTask();
  require('./App');
  await nextTask();
  require('./features');
  await nextTask();
  require('./main');
}

void start();
