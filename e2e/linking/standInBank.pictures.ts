import { openPlaid } from '../../backend/testing/visitBank.ts';
import { picture } from '../testing/picture.ts';

picture(
  'stand-in-bank',
  async ({ page, app }) => {
    const { url } = await openPlaid(app);
    await page.goto(`${url}&institution=tidewell`);
    await page.getByText('Try a problem').click();
  },
  {},
);

picture(
  'stand-in-bank-institutions',
  async ({ page, app }) => {
    const { url } = await openPlaid(app);
    await page.goto(url);
  },
  {},
);
