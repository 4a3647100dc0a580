import { picture } from '../support/picture.ts';
import { openPlaid } from './standInBank.helpers.ts';

picture(
  'stand-in-bank',
  async ({ page, app }) => {
    const { path } = await openPlaid(app);
    await page.goto(`${path}&institution=tidewell`);
    await page.getByText('Try a problem').click();
  },
  {},
);

picture(
  'stand-in-bank-institutions',
  async ({ page, app }) => {
    const { path } = await openPlaid(app);
    await page.goto(path);
  },
  {},
);
