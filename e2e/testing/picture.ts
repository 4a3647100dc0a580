import { join } from 'node:path';
import type { Page } from '@playwright/test';
import { PHONE, TABLET, test, type Fixtures, type HouseholdOptions } from './fixtures.ts';

type Scene = Omit<Fixtures, 'householdOptions' | 'hasAppLock'> & { page: Page };

/** Long enough for a sheet to arrive and a chart to finish drawing. */
const SETTLE_MS = 900;

/** Registers a screen with `npm run pictures`; `show` brings it up and waits for its content. */
export function picture(name: string, show: (scene: Scene) => Promise<unknown>, householdOptions?: HouseholdOptions) {
  for (const [device, viewport] of Object.entries({ phone: PHONE, tablet: TABLET })) {
    test.describe(device, () => {
      test.use({ viewport, ...(householdOptions && { householdOptions }) });

      test(name, async ({ page, app, household, controls, allowConsoleError }) => {
        await show({ page, app, household, controls, allowConsoleError });
        await page.mouse.move(0, 0);
        for (const [index, colorScheme] of (['light', 'dark'] as const).entries()) {
          await page.emulateMedia({ colorScheme });
          await page.waitForTimeout(SETTLE_MS);
          const file = `${name}.${device}.${index + 1}-${colorScheme}.png`;
          await page.screenshot({ path: join(process.env.QUORVAN_PICTURES_DIR ?? test.info().outputDir, file) });
        }
      });
    });
  }
}
