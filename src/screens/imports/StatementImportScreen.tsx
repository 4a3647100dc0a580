/*
 * Follows one import by its id, from the finished check to what it has brought or to its undoing.
 * StatementImportScreen polls until the server is no longer busy, then picks the content by
 * status: Busy, Checked, Imported, or a note that nothing is there. Checked and Imported each send
 * one write and report back, after which polling starts again. The flag hasWorked links these
 * steps: it decides whether the end of polling is announced to other screens, and whether a
 * missing import is called undone.
 */
import { noop, without } from 'es-toolkit';
import { useEffect, useState } from 'react';
import { View } from 'react-native';
import { InputRow } from '@/components/forms/InputRow';
import { RowGroup } from '@/components/forms/RowGroup';
import { Banner } from '@/components/kit/feedback/Banner';
import { Empty } from '@/components/kit/feedback/Empty';
import { InlineError } from '@/components/kit/feedback/InlineError';
import { LoadingArea } from '@/components/kit/feedback/LoadingArea';
import { Screen } from '@/components/kit/layout/Screen';
import { PageBody, PageFooter } from '@/components/pages/PageBody';
import { QelBanner } from '@/components/qel/QelBanner';
import { QelButton } from '@/components/qel/QelButton';
import { QelProgress } from '@/components/qel/QelProgress';
import { QelText } from '@/components/qel/QelText';
import { alertFailedWrite } from '@/lib/errors/alerts';
import { getRefusalText, isOutcomeUnknown } from '@/lib/errors/errors';
import { announceChanges } from '@/lib/graphQl/changes';
import { usePollQueryUntil } from '@/lib/graphQl/usePollQueryUntil';
import { useQuery } from '@/lib/graphQl/useQuery';
import { useWrite } from '@/lib/graphQl/useWrite';
import { useLoading } from '@/lib/hooks/useLoading';
import { useScreenRetry } from '@/lib/hooks/useScreenRetry';
import { formatCurrency } from '@/lib/privacy/formatCurrency';
import { useNavigation } from '@/navigation/useNavigation';
import { showAlert } from '@/platform/alert';
import { adviseOnFile, adviseOnList } from '@/screens/accounts/shared/adviseOnList';
import { TransactionsListContainer } from '@/screens/transactions/components/TransactionsListContainer';
import { formatTransactionAmount } from '@/screens/transactions/transactionAmounts';
import { StatementImportStatus, type Web_GetStatementImportQuery } from '@common/generated/graphql';
import { formatISODate } from '@common/lib/dates';
import { pluralize } from '@common/lib/pluralize';
import { Choice } from './components/Questions';
import { GET_CHECKED_STATEMENT, GET_STATEMENT_IMPORT, PARSE_STATEMENT, UNDO_STATEMENT_IMPORT } from './documents';
import { tellImported } from './useFileToImport';

type StatementImport = NonNullable<Web_GetStatementImportQuery['statementImport']>;

/**
 * While an import has one of these, polling goes on and Busy is shown. A further status in which
 * the server is at work belongs here too, or polling would stop at it and Checked would be shown.
 */
const BUSY: readonly StatementImportStatus[] = [
  StatementImportStatus.CHECKING,
  StatementImportStatus.IMPORTING,
  StatementImportStatus.UNDOING,
];

const countRows = (count: number) => pluralize('row', count, { inclusive: true });

const formatDay = (day: string | null | undefined) => formatISODate(day ?? '', 'DD');

/**
 * Without a known transaction the day alone is given. With one, its merchant and day follow, so
 * that somebody can judge whether both are the same purchase.
 */
const describeMatch = (
  date: string | null | undefined,
  known: { date: string; merchant: { name: string } } | null | undefined,
) => (known ? `${formatDay(date)}. You have ${known.merchant.name} of ${formatDay(known.date)}.` : formatDay(date));

/**
 * Shared by Checked and Imported, so that the screen can render either in the same way. The first
 * callback is for a write that went through, the second gets the error of one that didn't.
 */
interface ContentProps {
  file: StatementImport;
  onStarted: () => void;
  onFailed: (failure: unknown) => void;
}

/** What a check has found, to be agreed to. */
function Checked({ file, onStarted, onFailed }: ContentProps) {
  const { pop } = useNavigation();
  // The polled file carries the counts and the status, and this query adds the details. Both are
  // needed below.
  const { data, error, refetch } = useQuery(GET_CHECKED_STATEMENT, { variables: { id: file.id } });
  // Holds line numbers of the file, for rows that were left out as known but are wanted all the
  // same.
  const [wantedLines, setWantedLines] = useState<number[]>([]);
  // Accounts whose entered balance is to change with the rows. An account that isn't in here keeps
  // the balance as it was entered.
  const [movedAccountIds, setMovedAccountIds] = useState<string[]>([]);
  const [bringsDeleted, setBringsDeleted] = useState(false);
  const parseStatement = useWrite(PARSE_STATEMENT);
  // With allowWarnings this asks for the import, whereas the same mutation without it only checks.
  // If it fails, onStarted isn't reached, and the button hands the error to onFailed.
  const [isStarting, start] = useLoading(async () => {
    const choices = { wantedLines, bringsDeleted, movedAccountIds };
    const input = { sessionKey: file.id, allowWarnings: true, ...choices };
    await parseStatement({ input });
    onStarted();
  });
  // Details that were loaded once stay in view even if a later load fails. The error shows only
  // when there are none.
  if (!data) {
    if (!error) return <LoadingArea />;
    return <InlineError title="We couldn't load what is in this file" onRetry={refetch} />;
  }
  // The defaults cover an import that is null and fields that are undefined, so that the lists can
  // be mapped without further tests.
  const {
    deletedCount = 0,
    doubles = [],
    knownRows = [],
    leftOut = [],
    typedBalances = [],
    unreadableRows = [],
  } = data.statementImport ?? {};
  // The file counts deleted rows among the known ones. They get a switch of their own, so they are
  // taken off here: 5 known with 2 deleted leaves 3.
  const knownCount = file.knownCount - deletedCount;
  // Follows the switches: 1 new row, 1 wanted line and 2 deleted rows brought back make 4. This
  // count stands in the list and on the button.
  const newCount = file.newCount + wantedLines.length + (bringsDeleted ? deletedCount : 0);
  // Without new rows the import can still give its categories to transactions that are there. As
  // soon as one known row is switched on, the count is 1 and the button offers an import again.
  const isSorting = newCount === 0 && file.sortedCount > 0;

  // In a double, the name of a list from a file goes before the advice on a list kept by hand, so
  // one advice shows at most. The server may send fewer known rows than it counts, and then a line
  // says how many of them are shown. Switching a row off takes its line out again, and the body is
  // held once the import is starting, so that the choices can't change under it.
  return (
    <>
      <PageBody isHeld={isStarting}>
        {file.errorMessage && <Banner type="error">{file.errorMessage}</Banner>}
        {doubles.map(({ account, chosenName, isSelfKept, listName }) => (
          <QelBanner.Root key={chosenName + account.id} variant="warning">
            <QelBanner.Icon />
            <QelBanner.Title>{`${account.displayName} has these transactions`}</QelBanner.Title>
            <QelBanner.Description>
              {`In ${chosenName} as well, they would count twice. If both are the same account, choose ${account.displayName} for this file, and only what is missing there is added.`}
            </QelBanner.Description>
            {(isSelfKept || listName) && (
              <QelBanner.Description className="mt-xs">
                {listName ? adviseOnFile(listName) : adviseOnList(account.displayName)}
              </QelBanner.Description>
            )}
            <QelButton className="mt-xs self-start" onPress={() => void pop()}>
              Choose another account
            </QelButton>
          </QelBanner.Root>
        ))}
        <RowGroup title={file.fileName}>
          <InputRow.Button title="New" value={countRows(newCount)} disabled showDivider />
          <InputRow.Button title="Already in your accounts" value={countRows(knownCount)} disabled showDivider />
          {leftOut.map(({ reason, count }) => (
            <InputRow.Button key={reason} title={reason} value={countRows(count)} disabled showDivider />
          ))}
          <InputRow.Button title="Can't be read" value={countRows(file.unreadableCount)} disabled />
        </RowGroup>
        {deletedCount > 0 && (
          <RowGroup>
            <InputRow.Switch
              title={`Bring back ${countRows(deletedCount)}`}
              description="Imported before, and deleted since."
              value={bringsDeleted}
              onChange={setBringsDeleted}
            />
          </RowGroup>
        )}
        {typedBalances.length > 0 && (
          <RowGroup title={typedBalances.length > 1 ? 'Questions' : 'One question'}>
            <View className="gap-default px-xl pt-default pb-xs">
              {typedBalances.map(({ account: { id, displayName }, balance, balanceWithRows }) => (
                <Choice<boolean>
                  key={id}
                  text={`What is the balance of ${displayName} now?`}
                  value={movedAccountIds.includes(id)}
                  options={[
                    {
                      title: formatCurrency(balance),
                      legend: 'What was entered includes these transactions.',
                      value: false,
                    },
                    {
                      title: formatCurrency(balanceWithRows),
                      legend: 'It was entered before them.',
                      value: true,
                    },
                  ]}
                  onChange={(isMoved) =>
                    setMovedAccountIds((before) => (isMoved ? [...before, id] : without(before, id)))
                  }
                />
              ))}
            </View>
          </RowGroup>
        )}
        {knownRows.length > 0 && (
          <RowGroup title="Left out, unless you want them too">
            {knownCount > knownRows.length && (
              <QelText size="sm" color="secondary" className="px-xl pt-default">
                {`The first ${knownRows.length} of ${countRows(knownCount)}`}
              </QelText>
            )}
            {knownRows.map(({ line, amount, date, description, transaction }, index) => (
              <InputRow.Switch
                key={line}
                title={`${formatTransactionAmount(amount ?? 0)}, ${description}`}
                description={describeMatch(date, transaction)}
                value={wantedLines.includes(line)}
                onChange={(isWanted) =>
                  setWantedLines((before) => (isWanted ? [...before, line] : before.filter((each) => each !== line)))
                }
                showDivider={index < knownRows.length - 1}
              />
            ))}
          </RowGroup>
        )}
        {unreadableRows.length > 0 && (
          <RowGroup title="Rows that can't be read">
            {unreadableRows.map(({ line, problem }, index) => (
              <InputRow.Button
                key={line}
                title={`Line ${line}`}
                value={problem ?? ''}
                disabled
                showDivider={index < unreadableRows.length - 1}
              />
            ))}
          </RowGroup>
        )}
      </PageBody>
      <PageFooter>
        <QelButton
          variant="primary"
          size="lg"
          isLoading={isStarting}
          disabled={newCount === 0 && !isSorting}
          onPress={() => void start().catch(onFailed)}
        >
          {newCount > 0
            ? `Import ${countRows(newCount)}`
            : isSorting
              ? 'Take over its categories'
              : 'There is nothing new in this file'}
        </QelButton>
      </PageFooter>
    </>
  );
}

/** What an import has brought, and the way back. */
function Imported({ file, onStarted, onFailed }: ContentProps) {
  // Undoing takes the id alone. Once it is accepted, the screen polls again and finds the import
  // being undone or gone.
  const undoImport = useWrite(UNDO_STATEMENT_IMPORT);
  const [isUndoing, undo] = useLoading(async () => {
    await undoImport({ id: file.id });
    onStarted();
  });
  // Nothing is sent before the second button is pressed. The failure is caught here, as nobody
  // waits for the promise of a press in an alert.
  const askToUndo = () =>
    showAlert(
      'Undo this import?',
      'Everything that only this file has brought is removed, whatever was changed since.',
      [
        { text: 'Cancel', style: 'cancel' },
        { text: 'Undo import', style: 'destructive', onPress: () => void undo().catch(onFailed) },
      ],
    );
  // Kept as an element because it has two places: alone on the page, or as the header that scrolls
  // with the list of transactions.
  const summary = (
    <View className="gap-default p-gutter">
      {file.errorMessage && <Banner type="error">{file.errorMessage}</Banner>}
      <QelText role="heading" size="lg" weight="medium" className="text-center">
        {file.fileName}
      </QelText>
      <QelText color="secondary" className="text-center">
        {`${countRows(file.importedCount)} imported`}
        {file.knownCount > 0 && `, ${file.knownCount.toLocaleString('en-US')} left out`}
      </QelText>
      <QelButton
        variant="text"
        colorScheme="secondary"
        className="self-center"
        isLoading={isUndoing}
        onPress={askToUndo}
      >
        Undo import
      </QelButton>
    </View>
  );
  // An import of balances, or one that carries an error, shows its summary without a list.
  if (file.hasBalances || file.errorMessage) return <View className="w-full max-w-form self-center">{summary}</View>;
  // The filter narrows the list to what came with this file. It can be empty although the import
  // did something: with 7 sorted transactions, the text says that the categories now apply to
  // those.
  return (
    <TransactionsListContainer
      filters={{ uploadedStatement: file.id }}
      showTotal={false}
      emptyMessage={
        file.sortedCount > 0
          ? `Its categories now apply to ${pluralize('transaction', file.sortedCount, { inclusive: true })} that you had before.`
          : 'There was nothing new in this file.'
      }
      ListHeaderComponent={summary}
    />
  );
}

/**
 * Importing has a count to show, so it gets a bar. Checking and undoing have none, so they get a
 * spinner and a sentence.
 */
function Busy({ file }: { file: StatementImport }) {
  const { status, importedCount, newCount } = file;
  const isImporting = status === StatementImportStatus.IMPORTING;
  // The bar's maximum is at least 1, as a range from 0 to 0 would have no share to draw. The text
  // still gives the count as it is.
  return (
    <View className="w-full max-w-form flex-1 items-center justify-center gap-default self-center p-gutter">
      {isImporting ? (
        <QelProgress className="w-full" value={importedCount} max={Math.max(1, newCount)} />
      ) : (
        <LoadingArea className="flex-none" />
      )}
      <QelText color="secondary" className="text-center">
        {isImporting
          ? `${importedCount.toLocaleString('en-US')} of ${countRows(newCount)}. You can close this page, and it goes on.`
          : status === StatementImportStatus.UNDOING
            ? 'Removing what was imported'
            : 'Looking for what you have already'}
      </QelText>
    </View>
  );
}

/** One file on its way into the household, or what it has brought. */
export function StatementImportScreen({ id }: { id: string }) {
  const { pop } = useNavigation();
  // Turns true once work on this import was seen or begun here, and stays so for as long as the
  // screen lives.
  const [hasWorked, setHasWorked] = useState(false);
  const parseStatement = useWrite(PARSE_STATEMENT);
  // Each poll has to ask the server, since the cache would keep answering with the status of
  // before.
  const [start, { data, error, refetch }] = usePollQueryUntil(GET_STATEMENT_IMPORT, {
    variables: { id },
    fetchPolicy: 'network-only',
    skipWhenNotPolling: false,
    // A missing import ends the polling as well. That is how an undoing finishes, and it keeps a
    // wrong id from being asked for without end.
    pollUntil: ({ statementImport }) => !statementImport || !BUSY.includes(statementImport.status),
    // An import of before changes nothing when it is opened.
    onComplete: () => hasWorked && announceChanges('transactions', 'accounts', 'categories', 'tags'),
  });
  // The braceless arrow with void returns undefined, so React doesn't take the result of start for
  // a cleanup.
  useEffect(() => void start(), [start]);
  // An error takes over the screen only while nothing was loaded. If a later poll fails, the last
  // known state stays in view.
  const { screenError } = useScreenRetry({ error: !data && error, retryFn: refetch });
  const file = data?.statementImport;
  // Setting state while rendering is allowed here because the condition turns false with it, so it
  // costs one more render and no loop. It also catches an import that was already running when the
  // screen was opened.
  if (file && BUSY.includes(file.status) && !hasWorked) setHasWorked(true);

  // The flag is set here too and not left to the polling: short work may be over before a poll
  // sees a busy status, and its end would then go unannounced.
  function follow() {
    setHasWorked(true);
    void start();
  }

  // Goes with an import and not with an undoing, for which follow alone is used.
  function startImport() {
    tellImported(id);
    follow();
  }

  // Handles a failed import and a failed undoing alike. The person is told first, then a refused
  // file that is still merely checked is checked anew, and then the screen polls for what is true
  // by now. Other failures, whose outcome is known, end with the alert.
  async function handleFailure(failure: unknown) {
    alertFailedWrite(failure);
    const isRefused = getRefusalText(failure) !== undefined;
    // Another member may have the same rows imported. A file that is under way itself isn't checked anew.
    if (isRefused && file?.status === StatementImportStatus.CHECKED) {
      // Without allowWarnings this checks and imports nothing. It is awaited so that polling
      // begins after the server has taken the request. Its own failure is dropped, as an alert is
      // already up.
      await parseStatement({ input: { sessionKey: id } }).catch(noop);
    }
    // It may have begun, or be done by now.
    if (isRefused || isOutcomeUnknown(failure)) follow();
  }

  // The order of the questions matters: no data yet is a wait, while data without an import means
  // that it is gone. Only then can the status be read.
  function renderContent() {
    if (!data) return <LoadingArea />;
    if (!file)
      return (
        <Empty
          icon={hasWorked ? 'check' : 'search'}
          title={hasWorked ? 'This import was undone' : 'This import no longer exists'}
          buttonTitle="Back"
          onPressButton={() => void pop()}
        />
      );
    if (BUSY.includes(file.status)) return <Busy file={file} />;
    // A failed import is shown like a finished one, with its error and the button to undo it,
    // since part of it may have arrived.
    const isBrought = file.status === StatementImportStatus.IMPORTED || file.status === StatementImportStatus.FAILED;
    const Content = isBrought ? Imported : Checked;
    // Imported starts an undoing, so polling again is enough. Checked starts an import, which is
    // also noted through tellImported.
    return (
      <Content
        file={file}
        onStarted={isBrought ? follow : startImport}
        onFailed={(failure) => void handleFailure(failure)}
      />
    );
  }
  return <Screen screenError={screenError}>{renderContent()}</Screen>;
}
