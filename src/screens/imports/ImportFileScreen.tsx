/*
 * Lets somebody in a browser choose a file and then hands it to FileReview, and elsewhere shows
 * ImportInBrowser instead. Until a file and its content are there, an invitation stands above the
 * list of earlier imports. The state of the file lives in useFileToImport, and one function opens
 * the chooser for both the first file and a later one.
 */
import { RowGroup } from '@/components/forms/RowGroup';
import { Empty } from '@/components/kit/feedback/Empty';
import { InlineError } from '@/components/kit/feedback/InlineError';
import { Screen } from '@/components/kit/layout/Screen';
import { SegwayLink } from '@/components/kit/lists/SegwayLink';
import { PageBody } from '@/components/pages/PageBody';
import { DemoHouseholdOverlay } from '@/components/privacy/DemoHouseholdOverlay';
import { alertFailedRead } from '@/lib/errors/alerts';
import { useQuery } from '@/lib/graphQl/useQuery';
import { useLoading } from '@/lib/hooks/useLoading';
import { useNavigation } from '@/navigation/useNavigation';
import { useReloadOn } from '@/navigation/useReloadOn';
import { isWeb } from '@/platform/device';
import { formatISODate } from '@common/lib/dates';
import { pluralize } from '@common/lib/pluralize';
import { ImportInBrowser } from './components/ImportInBrowser';
import { GET_STATEMENT_IMPORTS } from './documents';
import { FileReview } from './FileReview';
import { StatementImportScreenRoute } from './routes';
import { useFileToImport } from './useFileToImport';

/**
 * Lists earlier imports as links to their own screens. It takes up no room while loading or when
 * there are none.
 */
function EarlierImports() {
  const { push } = useNavigation();
  const { data, error, refetch } = useQuery(GET_STATEMENT_IMPORTS);
  // An import or its undoing touches transactions and accounts, so a change of either fetches this
  // list again.
  useReloadOn(['transactions', 'accounts'], refetch);
  // An error counts only when there is nothing to show. If a later reload fails, the earlier list
  // stays.
  if (!data && error) return <InlineError title="We couldn't load what you imported before" onRetry={refetch} />;
  if (!data?.statementImports.length) return null;
  return (
    <RowGroup title="Imported before">
      {data.statementImports.map(({ id, fileName, createdAt, importedCount }, index) => (
        <SegwayLink
          key={id}
          showDivider={index > 0}
          title={fileName}
          subtitle={`${formatISODate(createdAt, 'DD')}, ${pluralize('row', importedCount, { inclusive: true })}`}
          onPress={() => push(StatementImportScreenRoute, { id })}
        />
      ))}
    </RowGroup>
  );
}

/** Lets somebody choose a file, and say what in it the app can't tell by itself. */
export function ImportFileScreen() {
  // What remains in changes are the callbacks that FileReview needs, which are passed on together
  // below.
  const { file, content, choose, ...changes } = useFileToImport();
  const [isReading, chooseFile] = useLoading(choose);
  // A file that can't be read ends in an alert, and the screen stays usable. FileReview gets this
  // function too, for its File row.
  const openChooser = () => void chooseFile().catch((error) => alertFailedRead(error, "We couldn't read this file"));

  // This return comes after the hooks, so that they run in the same order on every platform.
  if (!isWeb) {
    return (
      <Screen>
        <ImportInBrowser />
      </Screen>
    );
  }
  // Both are needed, as a file without content can't be reviewed. The spinner on the button
  // belongs to the invitation, which is gone once FileReview is shown.
  return (
    <Screen>
      <DemoHouseholdOverlay>
        {file && content ? (
          <FileReview file={file} content={content} {...changes} onChooseOther={openChooser} />
        ) : (
          <PageBody>
            <Empty
              icon="upload"
              title="Bring your history with you"
              subtitle="Choose a CSV file from your bank or another app. You see what is in it before anything is added."
              buttonTitle="Choose a file"
              buttonType="primary"
              buttonPending={isReading}
              onPressButton={openChooser}
            />
            <EarlierImports />
          </PageBody>
        )}
      </DemoHouseholdOverlay>
    </Screen>
  );
}
