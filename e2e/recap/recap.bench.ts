/*
 * Times how long the server takes to write a weekly recap, asking for four past weeks in turn and
 * returning the time of the last.
 */
import { benchmark } from '../testing/benchmark.ts';

const DAY_MS = 24 * 3_600_000;

benchmark({ name: 'Server: a weekly recap', unit: 'ms', goal: 150 }, async ({ app }) => {
  const saturday = new Date();
  // Finds the last Saturday before today. Sunday goes back 1 day and Friday 6; on a Saturday the
  // remainder is 0, so it goes back 7 and the week is over.
  saturday.setDate(saturday.getDate() - ((saturday.getDay() + 1) % 7 || 7));
  const toDay = (weeksAgo: number, daysBefore = 0) =>
    new Date(saturday.getTime() - (7 * weeksAgo + daysBefore) * DAY_MS).toISOString().slice(0, 10);

  // Each week is written once. The first ones also compile the code that does it.
  let duration = 0;
  // Runs from the oldest week to the latest, so the time that remains is the one for the week just
  // past.
  for (let weeksAgo = 3; weeksAgo >= 0; weeksAgo--) {
    const start = performance.now();
    await app.graphql(
      'query ($startDate: Date!, $endDate: Date!) { recap(startDate: $startDate, endDate: $endDate) { id summary } }',
      { startDate: toDay(weeksAgo, 6), endDate: toDay(weeksAgo) },
    );
    duration = performance.now() - start;
  }
  return duration;
});
