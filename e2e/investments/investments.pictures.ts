/*
 * Prepares the investments screens for their pictures. Nearly all scenes start from the same
 * loaded portfolio and go on with the controls that open returns. The scene without sample data
 * waits for an amount instead, having no holdings of its own to wait for.
 */
import { picture } from '../testing/picture.ts';
import { investmentsOn } from './investments.helpers.ts';

/**
 * Taken from the signature of picture, as the first parameter of the callback that it expects, so
 * it follows any change there.
 */
type Scene = Parameters<Parameters<typeof picture>[1]>[0];

/**
 * The chart, the holdings and the benchmark are awaited one by one, as the presence of one does
 * not tell that the others are there.
 */
async function open({ app, page }: Scene) {
  const screen = investmentsOn(page);
  await app.open('/investments');
  await screen.chart.waitFor();
  await screen.row('VTI').waitFor();
  await page.getByText('S&P 500').waitFor();
  return screen;
}

picture('investments', async (scene) => {
  await open(scene);
});

picture('investments-allocation', async (scene) => {
  await open(scene);
  await scene.page.getByRole('radio', { name: 'Change' }).click();
  await scene.page.getByRole('tab', { name: 'Page 2 of 2' }).click();
  // A click alone does not tell that the second page has come up, so the selected state is
  // awaited.
  await scene.page.getByRole('tab', { name: 'Page 2 of 2', selected: true }).waitFor();
});

picture('investments-aggregate', async (scene) => {
  const screen = await open(scene);
  await screen.row('VTI').click();
  // The portfolio has a chart too, found by the same locator. Waiting for the heading first makes
  // sure that the next line means the chart of the new screen.
  await scene.page.getByRole('heading', { name: 'By accounts' }).waitFor();
  await screen.chart.waitFor();
});

picture('investments-holding', async (scene) => {
  const screen = await open(scene);
  await screen.row('VTI').click();
  await screen.button(/^Joint Brokerage/).click();
  await screen.button(/^Type/).waitFor();
  await screen.chart.waitFor();
});

picture('investments-search', async (scene) => {
  const screen = await open(scene);
  await screen.openSearch();
  await screen.row('KSTL').waitFor();
});

picture('investments-add-holding', async (scene) => {
  const screen = await open(scene);
  await screen.openSearch();
  await screen.row('KSTL').click();
  await screen.quantity.fill('12.5');
});

picture(
  'investments-empty',
  async ({ app, page }) => {
    await app.open('/investments');
    await page.getByText('$250,000.00').filter({ visible: true }).first().waitFor();
  },
  { sample: false },
);

picture('investments-filters', async (scene) => {
  const screen = await open(scene);
  await screen.openFilters();
  await screen.button('Apply').waitFor();
});
