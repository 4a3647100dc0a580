import { QelText } from '@/components/qel/QelText';
import { QelView } from '@/components/qel/QelView';
import { settings } from '@/lib/settings';
import { CSV_IMPORT } from '@common/copy/csvImport';
import { ImportDataGraphic } from './ImportDataGraphic';

/** Says on a phone where the history of another app can be imported. */
export const ImportInBrowser = () => (
  <QelView className="w-full max-w-prompt grow items-center justify-center gap-default self-center p-xl">
    <ImportDataGraphic />
    <QelText role="heading" size="xl" weight="medium" className="mt-xl text-center">
      {CSV_IMPORT.HEADING}
    </QelText>
    <QelText color="secondary" className="text-center">
      {CSV_IMPORT.DESCRIPTION}
    </QelText>
    <QelText selectable className="text-center">
      {settings.webAppUrl}
    </QelText>
  </QelView>
);
